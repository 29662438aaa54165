using Kernel.Animations;
using Kernel.Level;

namespace Kernel.View;

/// <summary>Keeps unused views for reuse. It outlives levels.</summary>
public sealed class ViewPool : IDisposable
{
    readonly Dictionary<Type, Stack<GraphObjectView>> _free = [];
    readonly HashSet<GraphObjectView> _excluded = [];
    readonly SceneObject _root;

    public ViewPool(Loop loop)
    {
        _root = loop.Scene.Root.AddChild("Spare views");
        _root.IsActiveSelf = false;
        _root.SurvivesSceneChange = true;
    }

    public void Dispose() => _root.Destroy();

    internal GraphObjectView Take(Type model, ViewPlan plan)
    {
        if (_free.TryGetValue(model, out var free) && free.TryPop(out var spare))
            return spare;
        var view = plan.Create();
        var o = _root.AddChild(view.GetType().Name);
        return o.Add(view);
    }

    /// <summary>Marks a view that is destroyed when it is returned, because it is not its model type's usual one.</summary>
    internal void Exclude(GraphObjectView view) => _excluded.Add(view);

    internal void Return(GraphObjectView view)
    {
        view.Retire();
        (view as ILevelObjectView)?.Enter(null);
        if (_excluded.Remove(view))
        {
            view.Object.Destroy();
            return;
        }
        view.Object.MoveTo(_root);
        if (!_free.TryGetValue(view.ModelType, out var free))
            _free[view.ModelType] = free = new();
        free.Push(view);
    }
}

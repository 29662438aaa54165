using Kernel.Animations;
using Kernel.Level;

namespace Kernel.View;

/// <summary>Keeps unused views for reuse. It outlives levels.</summary>
public sealed class ViewPool
{
    readonly Dictionary<Type, Stack<GraphObjectView>> _free = [];
    readonly SceneObject _shelf;

    public ViewPool(Loop loop)
    {
        _shelf = loop.Scene.Root.AddChild("Spare views");
        _shelf.IsActiveSelf = false;
        _shelf.SurvivesSceneChange = true;
    }

    internal GraphObjectView Take(Type model, ViewPlan plan)
    {
        if (_free.TryGetValue(model, out var free) && free.TryPop(out var spare))
            return spare;
        var view = plan.Make();
        var o = _shelf.AddChild(view.GetType().Name);
        return o.Add(view);
    }

    internal void Return(GraphObjectView view)
    {
        view.Retire();
        (view as ILevelObjectView)?.Enter(null);
        view.Object.MoveTo(_shelf);
        if (!_free.TryGetValue(view.ModelType, out var free))
            _free[view.ModelType] = free = new();
        free.Push(view);
    }
}

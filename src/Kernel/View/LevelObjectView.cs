using Kernel.Animations;

namespace Kernel.View;

/// <summary>A pooled view of a level object. It creates its parts once and is reused for many models.</summary>
public abstract class LevelObjectView<TModel> : ObjectView<TModel>, ILevelObjectView
    where TModel : class, IGraphModel
{
    /// <summary>The manager of the level that this view is part of.</summary>
    protected ViewManager Views { get; private set; } = null!;

    void ILevelObjectView.Enter(ViewManager? views) => Views = views!;

    /// <summary>Parents a view to an object and resets its local pose.</summary>
    protected static void AttachTo(GraphObjectView view, SceneObject parent, float depth = 0)
    {
        view.Object.MoveTo(parent);
        view.Object.SetLocalPose(Pose.Identity with { Position = new(0, 0, depth) });
        if (view is IBlockColorFeatureView block)
            block.Raise = 0;
    }
}

interface ILevelObjectView
{
    /// <param name="views">The manager, or <c>null</c> when the view returns to the pool.</param>
    void Enter(ViewManager? views);
}

using Kernel.Animations;

namespace Kernel.View;

/// <summary>A view of the level. It makes its parts once, when it is added to its object, and shows many models after that.</summary>
public abstract class LevelObjectView<TModel> : ObjectView<TModel>, ILevelObjectView
    where TModel : class, IGraphModel
{
    /// <summary>Where the views beside it are found.</summary>
    protected ViewManager Views { get; private set; } = null!;

    void ILevelObjectView.Enter(ViewManager? views) => Views = views!;

    /// <summary>Hangs a view on one of this view's objects, in its middle, whatever became of it on its way.</summary>
    protected static void Hang(GraphObjectView view, SceneObject on, float depth = 0)
    {
        view.Object.MoveTo(on);
        view.Object.SetLocalPose(Pose.Identity with { Position = new(0, 0, depth) });
        if (view is IBlockColorFeatureView block)
            block.Raise = 0;
    }
}

interface ILevelObjectView
{
    /// <param name="views">Nothing: it is off the screen.</param>
    void Enter(ViewManager? views);
}

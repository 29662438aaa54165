namespace Kernel.View;

/// <summary>A view of the level. It makes its parts once, when it is added to its object, and shows any number of models after that.</summary>
public abstract class LevelObjectView<TModel> : ObjectView<TModel>, ILevelObjectView where TModel : class, IGraphModel
{
    /// <summary>Where the views beside it are found.</summary>
    protected ViewManager Views { get; private set; } = null!;

    void ILevelObjectView.Enter(ViewManager views) => Views = views;
}

interface ILevelObjectView
{
    void Enter(ViewManager views);
}

using Kernel.Animations;
using Kernel.Art;
using Kernel.Blocks;

namespace Kernel.View;

/// <summary>A view to which the views of its model's features are attached.</summary>
public interface IAttachable
{
    void Attach(GraphObjectView view);
}

/// <summary>A view that fades between its uncovered (0) and its covered (1) look.</summary>
public interface IFadeAbleView
{
    void SetFade(float value);
}

/// <summary>The view of a movable block, as used by animations.</summary>
public interface IBlockColorFeatureView : IFadeAbleView
{
    /// <summary>The height of the block: 0 at rest, 1 at the top of a flight.</summary>
    float Raise { get; set; }

    SpringFigureEffect SpringEffect { get; }
}

/// <summary>A view that can be highlighted as the target of a booster.</summary>
public interface IRendererHighlight
{
    bool CurrentState { get; }
    void SetHighlight(bool state);
}

/// <summary>The view of a cell that requires a certain block.</summary>
public interface IFittingSlotView
{
    /// <summary>Returns how a block rests in the cell.</summary>
    BlockFit FitOf(IBlock block);
}

using Kernel.Art;
using Kernel.Blocks;

namespace Kernel.View;

/// <summary>The view of a movable block, as used by animations.</summary>
public interface IBlockColorFeatureView : IFadeAbleView
{
    /// <summary>The height of the block: 0 at rest, 1 at the top of a flight.</summary>
    float Raise { get; set; }

    SpringFigureEffect SpringEffect { get; }

    /// <summary>Shakes the block where it is drawn, so that it can be tapped and moved meanwhile.</summary>
    /// <param name="delay">The seconds before it starts.</param>
    void Shake(float delay);
}

/// <summary>A view that can be highlighted as the target of a booster.</summary>
internal interface IRendererHighlight
{
    bool CurrentState { get; }
    void SetHighlight(bool state);
}

/// <summary>The view of a cell that requires a certain block.</summary>
internal interface IFittingSlotView
{
    /// <summary>Returns how a block rests in the cell.</summary>
    BlockFit FitOf(IBlock block);
}

using Kernel.Animations;
using Kernel.Blocks;

namespace Kernel.Level;

/// <summary>A cell of a container, tower, picture box or figure generator.</summary>
public interface ISlot : IGraphModel
{
    IGridContainer GridContainer { get; }
    Vector2Int LayoutPosition { get; }
    int Layer { get; }

    /// <summary>Whether no feature blocks the cell.</summary>
    bool IsAvailable { get; }

    /// <summary>The block in the cell, or <c>null</c>.</summary>
    IBlock? Block { get; }
    IReadOnlyCollection<IFeatureSlave> Features { get; }

    /// <summary>Returns whether the cell accepts the block.</summary>
    bool IsMatch(IBlock block);
}

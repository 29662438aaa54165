namespace Kernel.Blocks;

/// <summary>A block that gets its color from a painter.</summary>
public interface IHiddenBlock : IBlock
{
    bool IsHiddenColor { get; }

    /// <summary>The color reserved for the block, or -1.</summary>
    int PrecalculatedColor { get; set; }

    void Paint(int color);
}

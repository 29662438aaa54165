using Kernel.Blocks;
using Kernel.Conveyor;

namespace Kernel.Level;

/// <summary>Simulates the painters giving their colors to hidden blocks, in the direction of travel.</summary>
sealed class Painting(LevelModel level)
{
    readonly List<(int Color, ConveyorSegmentModel Segment)> _colors = [];
    int _next;

    /// <summary>The segment of the painter that gave the last color.</summary>
    public ConveyorSegmentModel? Segment { get; private set; }

    public void Begin()
    {
        Restart();
        _colors.Clear();
        foreach (var segment in level.Conveyor.GetLap(level.ConveyorFlipped))
            if (segment.TryGetFeature<IConveyorPainter>(out var painter))
                foreach (var color in painter.Colors)
                    _colors.Add((color, segment));
    }

    public void Restart() => _next = 0;

    /// <summary>Gets the next color. Returns <c>false</c> when none is left.</summary>
    public bool TryPaint(out int color)
    {
        (color, Segment) = _next < _colors.Count ? _colors[_next++] : (-1, null);
        return color >= 0;
    }

    public BlockKey KeyOf(IBlock block) =>
        block.Color < 0 && block is IHiddenBlock { IsHiddenColor: true } && TryPaint(out var color)
            ? new(color, block.Shape)
            : block.Key;
}

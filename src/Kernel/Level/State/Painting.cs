using Kernel.Blocks;
using Kernel.Conveyor;

namespace Kernel.Level;

/// <summary>Simulates the first painter giving its colors to hidden blocks.</summary>
sealed class Painting(LevelModel level)
{
    IConveyorPainter? _painter;
    int _next;

    public ConveyorSegmentModel? Segment { get; private set; }

    public void Begin()
    {
        Restart();
        _painter = null;
        foreach (var segment in level.Conveyor.GetLap(level.ConveyorFlipped))
            if (segment.TryGetFeature(out _painter))
            {
                Segment = segment;
                return;
            }
    }

    public void Restart() => _next = 0;

    /// <summary>Gets the next color. Returns <c>false</c> when none is left.</summary>
    public bool TryPaint(out int color)
    {
        color = _painter != null && _next < _painter.Colors.Count ? _painter.Colors[_next++] : -1;
        return color >= 0;
    }

    public BlockKey KeyOf(IBlock block) =>
        block.Color < 0 && block is IHiddenBlock { IsHiddenColor: true } && TryPaint(out var color)
            ? new(color, block.Shape)
            : block.Key;
}

using Kernel.Conveyor;
using Kernel.Level;

namespace Kernel.Mechanics.Painters;

/// <summary>A painter and the colors it has left.</summary>
public sealed class ConveyorPainterModel(ConveyorPainterData data)
    : MechanicModel<ConveyorPainterData, ConveyorSegmentModel>(data),
        IConveyorPainter,
        IHasSkin
{
    readonly List<int> _colors = [.. data.Colors];

    public IReadOnlyList<int> Colors => _colors;
    public int Skin => (int)Data.PainterType;
    public override bool IsActive => _colors.Count > 0;

    /// <summary>Takes the next color.</summary>
    public bool TryPopColor(out int color)
    {
        color = IsActive ? _colors[0] : -1;
        return TryPopColor(color);
    }

    /// <summary>Takes the first occurrence of a color, wherever it is in the list.</summary>
    public bool TryPopColor(int color) => _colors.Remove(color);
}

using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.Painters;

/// <summary>On which side of its segment the painter stands.</summary>
public enum ConveyorPainterType
{
    VerticalLeft,
    VerticalRight,
    Horizontal,
}

/// <summary>Paints the hidden blocks that pass its segment.</summary>
public sealed class ConveyorPainterData : FeatureOwnerData, IFlippable
{
    [JsonProperty("PainterType")]
    public ConveyorPainterType PainterType { get; set; }

    /// <summary>In the order of painting.</summary>
    [JsonProperty("Colors")]
    public List<int> Colors { get; } = [];

    public override void Check(LevelCheck check)
    {
        check.Refers<ConveyorSegmentData>(OwnerID);
        check.That(
            Colors.TrueForAll(static color => color is >= 0 and < BlockKey.Colors),
            "has a colour that doesn't exist"
        );
        var painters = check.Level.ConveyorPainters.Count(painter => painter.OwnerID == OwnerID);
        check.That(painters == 1, "shares its segment with another painter");
    }

    public void Flip(bool flipX, bool flipY)
    {
        if (!flipX)
            return;
        PainterType = PainterType switch
        {
            ConveyorPainterType.VerticalLeft => ConveyorPainterType.VerticalRight,
            ConveyorPainterType.VerticalRight => ConveyorPainterType.VerticalLeft,
            _ => PainterType,
        };
    }
}

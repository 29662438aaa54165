using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.Painters;

/// <summary>The side of its segment on which a painter is placed.</summary>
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

    /// <summary>The colors in painting order.</summary>
    [JsonProperty("Colors")]
    public List<int> Colors { get; } = [];

    public override ConveyorPainterModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        check.Refers<ConveyorSegmentData>(OwnerID);
        check.That(Colors.TrueForAll(static color => color is >= 0 and < BlockKey.Colors), "has an invalid color");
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

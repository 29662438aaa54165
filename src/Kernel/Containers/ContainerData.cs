using System.Numerics;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Containers;

public sealed class ContainerData : ObjectData, IFlippable
{
    const int MaxSide = 50;

    /// <summary>Columns and rows; a negative number mirrors the container on that axis.</summary>
    [JsonProperty("Size"), JsonConverter(typeof(JsonConverterVector2Int))]
    public Vector2Int Size { get; set; }

    /// <summary>The center of the container. Layer n lies at z = -n.</summary>
    [JsonProperty("Position"), JsonConverter(typeof(JsonConverterVector3))]
    public Vector3 Position { get; set; }

    [JsonProperty("Rotation")]
    public float Rotation { get; set; }

    /// <summary>The ids of the objects this container covers.</summary>
    [JsonProperty("CoveredIds")]
    public List<int> CoveredIds { get; } = [];

    /// <summary>The conveyor segments from which it takes blocks, nearest first.</summary>
    [JsonProperty("SegmentIds")]
    public List<int> SegmentIds { get; } = [];

    [JsonProperty("Color")]
    public int Color { get; set; }

    [JsonProperty("Mystery")]
    public bool Mystery { get; set; }

    /// <summary>Whether the container starts in a generator's queue instead of on the field.</summary>
    [JsonProperty("Generator")]
    public bool Generator { get; set; }

    public override ContainerModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        check.IsOnField(new(Position.X, Position.Y));
        check.That(Math.Abs(Position.Z) < 1000 && float.IsFinite(Rotation), "has no proper place");
        check.That(
            Math.Abs(Size.X) is > 0 and <= MaxSide && Math.Abs(Size.Y) is > 0 and <= MaxSide,
            "has no proper size"
        );
        var cells = check.Level.CellSlots.Count(cell => cell.OwnerID == ID);
        check.That(cells <= Math.Abs(Size.X * Size.Y), "has more cells than places for them");
    }

    public void AddObservationSegment(IEnumerable<int> ids)
    {
        SegmentIds.Clear();
        SegmentIds.AddRange(ids.Distinct());
    }

    public void Flip(bool flipX, bool flipY)
    {
        Position = Position.Flip(flipX, flipY);
        Size = Size.Flip(flipX, flipY);
        if (flipX != flipY)
            Rotation = -Rotation;
    }
}

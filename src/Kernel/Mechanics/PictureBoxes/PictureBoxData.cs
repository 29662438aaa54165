using System.Numerics;
using Kernel.Blocks;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.PictureBoxes;

/// <summary>A mosaic that the player fills with blocks.</summary>
public sealed class PictureBoxData : ObjectData
{
    /// <summary>The center of cell (0, 0).</summary>
    [JsonProperty("Position"), JsonConverter(typeof(JsonConverterVector2))]
    public Vector2 Position { get; set; }

    public override PictureBoxModel ToModel() => new(this);

    public override void Check(LevelCheck check) => check.IsOnField(Position);
}

public sealed class PictureSlotData : ColorSlotData
{
    [JsonProperty("OwnerID")]
    public int OwnerId { get; set; }

    [JsonProperty("Coord"), JsonConverter(typeof(JsonConverterVector2Int))]
    public Vector2Int Coord { get; set; }

    [JsonProperty("SegmentIds")]
    public List<int> SegmentIds { get; } = [];

    public override PictureSlotModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        check.Refers<PictureBoxData>(OwnerId);
        check.IsUnique((OwnerId, Coord), "shares its cell with another slot");
    }
}

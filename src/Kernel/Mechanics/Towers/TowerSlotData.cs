using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.Towers;

public sealed class TowerSlotData : ObjectData, IFlippable
{
    [JsonProperty("OwnerID")]
    public int OwnerId { get; set; }

    /// <summary>The layer index, starting with 0 at the bottom.</summary>
    [JsonProperty("Layer")]
    public int Layer { get; set; }

    [JsonProperty("Coord"), JsonConverter(typeof(JsonConverterVector2Int))]
    public Vector2Int Coord { get; set; }

    [JsonProperty("FeatureId")]
    public int FeatureId { get; set; }

    /// <summary>The ids of the lower slots that this slot covers.</summary>
    [JsonProperty("CoveredIds")]
    public List<int> CoveredIds { get; } = [];

    public void Flip(bool flipX, bool flipY) => Coord = Coord.Flip(flipX, flipY);

    public override TowerSlotModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        check.Refers<TowerData>(OwnerId);
        check.IsUnique((OwnerId, Layer, Coord), "shares its cell with another slot");
    }
}

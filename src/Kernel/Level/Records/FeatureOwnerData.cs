using Newtonsoft.Json;

namespace Kernel.Level;

public abstract class FeatureOwnerData : FeatureData
{
    /// <summary>The id of the owning object; for features of conveyor slots, the slot index.</summary>
    [JsonProperty("OwnerID", Order = -8), HiddenField]
    public int OwnerID { get; set; }

    public override void Check(LevelCheck check) => check.Refers<ObjectData>(OwnerID);
}

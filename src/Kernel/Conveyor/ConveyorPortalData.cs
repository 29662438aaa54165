using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Conveyor;

/// <summary>A portal: the conveyor continues at the linked segment.</summary>
public sealed class ConveyorPortalData : FeatureOwnerData
{
    [JsonProperty("LinkedSegment")]
    public int LinkedSegmentID { get; set; }

    public override ConveyorPortalModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        check.Refers<ConveyorSegmentData>(OwnerID);
        check.Refers<ConveyorSegmentData>(LinkedSegmentID);
    }
}

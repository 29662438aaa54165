using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.FigureGenerators;

public sealed class FigGeneratorSlotData : ObjectData
{
    [JsonProperty("OwnerId")]
    public int OwnerId { get; set; }

    public override FigGeneratorSlotModel ToModel() => new(this);

    public override void Check(LevelCheck check) => check.Refers<FigureGeneratorData>(OwnerId);
}

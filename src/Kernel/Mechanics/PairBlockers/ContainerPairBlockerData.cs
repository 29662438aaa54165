using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.PairBlockers;

/// <summary>Blocks its container until every lock has been opened by a key.</summary>
public sealed class ContainerPairBlockerData : ContainerFeatureData
{
    [JsonProperty("Skin"), HiddenField]
    public ContainerPairBlockerSkin Skin { get; set; }

    /// <summary>One color per lock. Padlocks accept any key, so their colors are ignored.</summary>
    [JsonProperty("Colors")]
    public List<int> Colors { get; } = [];

    public override ContainerPairBlockerModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        base.Check(check);
        check.That(Colors.TrueForAll(static color => color is >= 0 and < BlockKey.Colors), "has an invalid color");
    }
}

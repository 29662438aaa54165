using Newtonsoft.Json;

namespace Core.Items;

/// <summary>Unlimited use of an item for a period.</summary>
[JsonPolymorph]
public sealed class UnlimitedPack : Pack
{
    public UnlimitedPack() { }

    public UnlimitedPack(ItemReference reference, long period = 0) => (Reference, Period) = (reference, period);

    /// <summary>The duration in seconds.</summary>
    [JsonProperty("Period")]
    public long Period { get; init; }

    public override bool Empty => Period == 0;

    public string PeriodTooltip() => PeriodExtensions.Verbose(Period);

    public override string ToString() => $"{base.ToString()}:{PeriodTooltip()}";

    protected override Pack Plus(Pack other) => new UnlimitedPack(Reference, Period + ((UnlimitedPack)other).Period);
}

using Newtonsoft.Json;

namespace Core.Items;

/// <summary>As many of an item as the player likes, for a time.</summary>
[JsonPolymorph]
public sealed class UnlimitedPack : Pack
{
    public UnlimitedPack() { }

    public UnlimitedPack(ItemReference reference, long period = 0) => (Reference, Period) = (reference, period);

    /// <summary>In seconds.</summary>
    [JsonProperty("Period")]
    public long Period { get; init; }

    public override bool Empty => Period == 0;

    public string PeriodTooltip() => PeriodExtensions.Verbose(Period);

    public override string ToString() => $"{base.ToString()}:{PeriodTooltip()}";

    protected override Pack Plus(Pack other) => new UnlimitedPack(Reference, Period + ((UnlimitedPack)other).Period);
}

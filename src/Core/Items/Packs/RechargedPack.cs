using Newtonsoft.Json;

namespace Core.Items;

public enum RechargeType
{
    /// <summary>More of it grow back.</summary>
    Capacity = 0,

    /// <summary>They grow back faster, by so many seconds.</summary>
    Interval = 1,
}

/// <summary>Lets an item that grows back do so better, for a time.</summary>
[JsonPolymorph]
public sealed class RechargedPack : Pack
{
    public RechargedPack() { }

    public RechargedPack(
        ItemReference reference,
        RechargeType type = RechargeType.Capacity,
        int amount = 0,
        long period = 0
    ) => (Reference, Type, Amount, Period) = (reference, type, amount, period);

    [JsonProperty("Type")]
    public RechargeType Type { get; init; }

    [JsonProperty("Amount")]
    public int Amount { get; init; }

    /// <summary>In seconds.</summary>
    [JsonProperty("Period")]
    public long Period { get; init; }

    public override bool Empty => Amount == 0 || Period == 0;

    public string PeriodTooltip() => PeriodExtensions.Verbose(Period);

    public override string ToString() => $"{base.ToString()}:{Type} {Amount} for {PeriodTooltip()}";

    protected override Pack? Plus(Pack other) =>
        ((RechargedPack)other).Type != Type
            ? null
            : new RechargedPack(
                Reference,
                Type,
                Amount + ((RechargedPack)other).Amount,
                Period + ((RechargedPack)other).Period
            );
}

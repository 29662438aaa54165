using Newtonsoft.Json;

namespace Core.Items;

public enum RechargeType
{
    /// <summary>Raises the maximum.</summary>
    Capacity = 0,

    /// <summary>Shortens the recharge interval by a number of seconds.</summary>
    Interval = 1,
}

/// <summary>A temporary boost to a rechargeable item.</summary>
[JsonPolymorph]
public sealed class RechargedPack : Pack
{
    public RechargedPack() { }

    public RechargedPack(
        ItemReference reference,
        RechargeType type = RechargeType.Capacity,
        int amount = 0,
        long period = 0
    )
    {
        Reference = reference;
        Type = type;
        Amount = amount;
        Period = period;
    }

    [JsonProperty("Type")]
    public RechargeType Type { get; init; }

    [JsonProperty("Amount")]
    public int Amount { get; init; }

    /// <summary>The duration in seconds.</summary>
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

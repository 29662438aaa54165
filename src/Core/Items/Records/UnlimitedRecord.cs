using Newtonsoft.Json;

namespace Core.Items;

public sealed class UnlimitedRecord : ItemRecord<UnlimitedPack>
{
    /// <summary>The end of unlimited use in Unix seconds.</summary>
    [JsonProperty("Timestamp")]
    public long Timestamp
    {
        get;
        private set => Set(ref field, value);
    }

    /// <summary>Seconds left.</summary>
    public long Duration => Math.Max(0, Timestamp - TimeMachine.NowUnixSeconds());

    public override IPack ToPack() => new UnlimitedPack(Reference, Duration);

    protected override void Add(UnlimitedPack pack) =>
        Timestamp = Math.Max(Timestamp, TimeMachine.NowUnixSeconds()) + pack.Period;
}

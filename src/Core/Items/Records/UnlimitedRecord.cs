using Newtonsoft.Json;

namespace Core.Items;

public sealed class UnlimitedRecord : ItemRecord<UnlimitedPack>
{
    [JsonProperty("Timestamp")]
    long _timestamp;

    /// <summary>The end of unlimited use in Unix seconds.</summary>
    public long Timestamp => _timestamp;

    /// <summary>Seconds left.</summary>
    public long Duration => Math.Max(0, Timestamp - TimeMachine.NowUnixSeconds());

    public override IPack ToPack() => new UnlimitedPack(Reference, Duration);

    protected override void Add(UnlimitedPack pack) =>
        Set(ref _timestamp, Math.Max(Timestamp, TimeMachine.NowUnixSeconds()) + pack.Period);
}

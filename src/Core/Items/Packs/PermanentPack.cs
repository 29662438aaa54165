using Newtonsoft.Json;

namespace Core.Items;

/// <summary>Permanent ownership of an item.</summary>
[JsonPolymorph]
public sealed class PermanentPack : Pack
{
    const PermanentStatus Nothing = PermanentStatus.Unacquired | PermanentStatus.Unobtained;

    public PermanentPack() { }

    public PermanentPack(ItemReference reference, PermanentStatus status = Nothing) =>
        (Reference, Status) = (reference, status);

    [JsonProperty("Status")]
    public PermanentStatus Status { get; init; } = Nothing;

    public override bool Empty => Status == Nothing;

    /// <summary>Combines two statuses. The result has exactly one flag of each pair.</summary>
    public static PermanentStatus Join(PermanentStatus a, PermanentStatus b) =>
        Join((a | b).HasFlag(PermanentStatus.Acquired), (a | b).HasFlag(PermanentStatus.Obtained));

    public static PermanentStatus Join(bool isAcquired, bool isObtained) =>
        (isAcquired ? PermanentStatus.Acquired : PermanentStatus.Unacquired)
        | (isObtained ? PermanentStatus.Obtained : PermanentStatus.Unobtained);

    public override string ToString() => $"{base.ToString()}:{Status}";

    protected override Pack Plus(Pack other) =>
        new PermanentPack(Reference, Join(Status, ((PermanentPack)other).Status));
}

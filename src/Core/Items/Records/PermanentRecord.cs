using Newtonsoft.Json;

namespace Core.Items;

public sealed class PermanentRecord : ItemRecord<PermanentPack>
{
    [JsonProperty("Status")]
    PermanentStatus _status;

    public PermanentStatus Status
    {
        get => _status;
        set => Set(ref _status, value);
    }

    public override IPack ToPack() => new PermanentPack(Reference, Status);

    protected override void Add(PermanentPack pack) => Status = PermanentPack.Join(Status, pack.Status);
}

using Newtonsoft.Json;

namespace Core.Items;

public sealed class PermanentRecord : ItemRecord<PermanentPack>
{
    [JsonProperty("Status")]
    public PermanentStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    public override IPack ToPack() => new PermanentPack(Reference, Status);

    protected override void Add(PermanentPack pack) => Status = PermanentPack.Join(Status, pack.Status);
}

using Newtonsoft.Json;

namespace Core.Items;

/// <summary>A quantity of one item.</summary>
public interface IPack
{
    ItemReference Reference { get; }
    bool Empty { get; }
}

/// <summary>A count: positive grants, negative spends.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public sealed record ConsumablePack : IPack
{
    [JsonProperty("Reference")] public ItemReference Reference { get; init; } = new("");
    [JsonProperty("Amount")] public int Amount { get; init; }
    public bool Empty => Amount == 0;
}

using Newtonsoft.Json;

namespace Core.Items;

/// <summary>The player's saved item balances.</summary>
[JsonPolymorph]
public sealed class ItemProfile : ProfileRecord
{
    [JsonProperty("Consumables"), JsonConverter(typeof(JsonConverterMappedList<ConsumableRecord>))]
    readonly ItemRecords<ConsumableRecord> _consumables = [];

    [JsonProperty("Transient"), JsonConverter(typeof(JsonConverterMappedList<TransientRecord>))]
    readonly ItemRecords<TransientRecord> _transient = [];

    [JsonProperty("Unlimited"), JsonConverter(typeof(JsonConverterMappedList<UnlimitedRecord>))]
    readonly ItemRecords<UnlimitedRecord> _unlimited = [];

    [JsonProperty("Permanent"), JsonConverter(typeof(JsonConverterMappedList<PermanentRecord>))]
    readonly ItemRecords<PermanentRecord> _permanent = [];

    /// <param name="kind">The type of the packs that change the record.</param>
    public ItemRecord? Get(Type kind, ItemReference item) => Records(kind).Find(item);

    /// <summary>Returns the item's record, creating it if needed.</summary>
    public ItemRecord Fetch(Type kind, ItemReference item) => Records(kind).Fetch(item);

    /// <summary>Stores a new, empty record for the item, replacing any other.</summary>
    public ItemRecord Create(Type kind, ItemReference item) => Records(kind).Create(item);

    public T Get<T>(ItemReference item)
        where T : Pack, new() => (T?)Get(typeof(T), item)?.ToPack() ?? new T { Reference = item };

    /// <summary>Returns the end of unlimited use in Unix seconds, or 0 if there never was any.</summary>
    public long GetUnlimitedTimestamp(ItemReference item) => _unlimited.Find(item)?.Timestamp ?? 0;

    IItemRecords Records(Type kind) =>
        kind == typeof(ConsumablePack) ? _consumables
        : kind == typeof(TransientPack) ? _transient
        : kind == typeof(UnlimitedPack) ? _unlimited
        : kind == typeof(PermanentPack) ? _permanent
        : throw new ArgumentOutOfRangeException(nameof(kind), kind, "Unsupported pack type");
}

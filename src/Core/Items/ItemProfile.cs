using Newtonsoft.Json;

namespace Core.Items;

/// <summary>All that the player has.</summary>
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

    /// <param name="kind">The class of the packs that change the record.</param>
    public ItemRecord? Get(Type kind, ItemReference item) => Records(kind).Find(item);

    /// <summary>Made when there is none.</summary>
    public ItemRecord Fetch(Type kind, ItemReference item) => Records(kind).Fetch(item);

    public T Get<T>(ItemReference item)
        where T : Pack, new() => (T?)Get(typeof(T), item)?.ToPack() ?? new T { Reference = item };

    /// <summary>When unlimited use ends or ended, in Unix seconds; 0 when there never was any.</summary>
    public long GetUnlimitedTimestamp(ItemReference item) => _unlimited.Find(item)?.Timestamp ?? 0;

    IItemRecords Records(Type kind) =>
        kind == typeof(ConsumablePack) ? _consumables
        : kind == typeof(TransientPack) ? _transient
        : kind == typeof(UnlimitedPack) ? _unlimited
        : kind == typeof(PermanentPack) ? _permanent
        : throw new ArgumentOutOfRangeException(nameof(kind), kind, "Nothing of this kind is kept here");
}

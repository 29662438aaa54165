using Newtonsoft.Json;

namespace Game.Meta.Collections;

[JsonPolymorph]
public sealed class MetaCollectionsProfile : ProfileRecord
{
    [JsonProperty("CollectionsRecords")]
    readonly List<MetaCollectionsRecord> _collectionsRecords = [];

    [JsonProperty("ShowedItems")]
    readonly List<ItemReference> _showedItems = [];

    /// <summary>Whether a first stage has been completed.</summary>
    [JsonProperty("IsUnblock")]
    public bool IsUnblock
    {
        get;
        private set => Set(ref field, value);
    }

    public IReadOnlyList<MetaCollectionsRecord> CollectionsRecords => _collectionsRecords;

    /// <summary>The collected items that have been revealed in the window.</summary>
    public IReadOnlyList<ItemReference> ShowedItems => _showedItems;

    public MetaCollectionsRecord? TryGetCollectionRecord(string collectionId) =>
        _collectionsRecords.Find(record => record.CollectionId == collectionId);

    public MetaCollectionsRecord CreateRecord(string id)
    {
        var record = new MetaCollectionsRecord { CollectionId = id };
        _collectionsRecords.Add(record);
        SetDirty();
        return record;
    }

    public void AddShowedItem(ItemReference item)
    {
        _showedItems.Add(item);
        SetDirty();
    }

    public void SetUnblock() => IsUnblock = true;
}

[JsonPolymorph]
public sealed class MetaCollectionsRecord : ProfileRecord
{
    /// <summary>The Unix time from which the next reward is available.</summary>
    [JsonProperty("ActivateTimestamp")]
    public long ActivateTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("CollectionId")]
    public string CollectionId
    {
        get;
        set => Set(ref field, value);
    } = "";

    [JsonProperty("FreeRewardClaimed")]
    public bool FreeRewardClaimed
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the window has presented the completed collection.</summary>
    [JsonProperty("IsNewShowed")]
    public bool IsNewShowed
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("CollectedItems")]
    public int CollectedItems
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The adverts watched towards the next reward.</summary>
    [JsonProperty("AdsWatched")]
    public int AdsWatched
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether analytics has been told that the reward is available, since the last reward or advert.</summary>
    [JsonProperty("ReadyTracked")]
    public bool ReadyTracked
    {
        get;
        set => Set(ref field, value);
    }
}

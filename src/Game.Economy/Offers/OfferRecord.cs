using Game.Runs;
using Newtonsoft.Json;

namespace Game.Economy.Offers;

/// <summary>One run of an offer. Times are Unix seconds, and 0 means never.</summary>
public sealed class OfferRecord : ProfileRecord, IStandaloneRecord, IRunRecord
{
    [JsonProperty("Reference", Order = -4)]
    public OfferReference Reference { get; init; } = new("");

    /// <summary>Counts the runs of the offer, from 1.</summary>
    [JsonProperty("Number", Order = -4)]
    public int Number { get; init; }

    [JsonProperty("Retention", Order = -4)]
    public RunRetention Retention { get; init; }

    [JsonProperty("SegmentGUID", Order = -4)]
    public string? SegmentGUID
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The campaign in which the run began, or <c>null</c> for none. Older saved games lack it.</summary>
    [JsonProperty("Campaign", Order = -4)]
    public string? Campaign
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Purchases", Order = -3)]
    List<string>? _purchases;

    [JsonProperty("ProduceTimestamp")]
    public long ProduceTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("DisplayTimestamp")]
    public long DisplayTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("FulfillTimestamp")]
    public long FulfillTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("SeenInBank")]
    public bool SeenInBank
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Status")]
    public OfferStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Data"), JsonConverter(typeof(JsonConverterPolymorphic<OfferData>))]
    public OfferData? Data
    {
        get;
        set => Set(ref field, value);
    }

    public long LatestTimestamp => Math.Max(ProduceTimestamp, Math.Max(DisplayTimestamp, FulfillTimestamp));

    /// <summary>The product ID of each purchase, oldest first.</summary>
    public IReadOnlyList<string> Purchases => _purchases ?? (IReadOnlyList<string>)[];

    AssetReference IRunRecord.Reference => Reference;

    public bool IsFulfill => IsSuccess || IsFailure;
    public bool IsSuccess => Status is OfferStatus.Success or OfferStatus.Applied;
    public bool IsFailure => Status is OfferStatus.Failure or OfferStatus.Timeout;

    /// <summary>Returns whether the product was bought as often as its limit allows.</summary>
    public bool IsPurchased(IOfferProduct product) =>
        product.Limit > 0
        && System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_purchases).Count(product.ID) >= product.Limit;

    /// <summary>Takes the end back.</summary>
    public void Resume()
    {
        Status = OfferStatus.Initial;
        FulfillTimestamp = 0;
    }

    public void SavePurchase(IOfferProduct product)
    {
        (_purchases ??= []).Add(product.ID);
        SetDirty();
    }

    /// <summary>Returns the state of the offer's kind. Missing data, or data of another class, is replaced.</summary>
    public T GetData<T>(Func<T>? create = null)
        where T : OfferData, new()
    {
        if (Data is not T)
            Data = create?.Invoke() ?? new T();
        return (T)Data;
    }
}

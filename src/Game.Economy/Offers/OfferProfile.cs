using Game.Runs;
using Newtonsoft.Json;

namespace Game.Economy.Offers;

/// <summary>The base of the state that a kind of offer keeps in its record.</summary>
[JsonPolymorph]
public class OfferData : ProfileRecord;

/// <summary>The base of the state that all offers of one kind share.</summary>
public abstract class OfferPreferences : ProfileRecord;

[JsonPolymorph]
public sealed class OfferProfile : ProfileRecord
{
    const int Spare = 3;

    [JsonProperty("Preferences"), JsonConverter(typeof(JsonConverterRecordList<OfferPreferences>))]
    readonly List<OfferPreferences> _preferences = [];

    [JsonProperty("Offers")]
    readonly List<OfferRecord> _offers = [];

    [JsonProperty("LateRewards")]
    readonly Dictionary<string, LateReward> _lateRewards = [];

    /// <summary>The records, oldest first.</summary>
    public IReadOnlyList<OfferRecord> Offers => _offers;

    /// <summary>By the ID of the run. They outlast its record, for as long as the inventory keeps an order.</summary>
    public IReadOnlyDictionary<string, LateReward> LateRewards => _lateRewards;

    public void SetLateReward(string offerID, Reward reward)
    {
        _lateRewards[offerID] = new(reward, TimeMachine.NowUnixSeconds());
        SetDirty();
    }

    public OfferRecord Create(OfferReference reference, RunRetention retention)
    {
        var record = new OfferRecord
        {
            Reference = reference,
            Number = _offers.NextNumber(reference),
            Retention = retention,
        };
        _offers.Add(record);
        SetDirty();
        return record;
    }

    /// <summary>Returns the newest matching record of an offer.</summary>
    public OfferRecord? Get(OfferReference? reference, Func<OfferRecord, bool>? predicate = null) =>
        _offers.FindNewest(reference, predicate);

    public int Count(OfferReference? reference, Func<OfferRecord, bool>? predicate = null) =>
        _offers.CountOf(reference, predicate);

    /// <summary>Returns the preferences of a class, creating them if needed.</summary>
    public T Get<T>()
        where T : OfferPreferences, new()
    {
        if (_preferences.OfType<T>().FirstOrDefault() is { } known)
            return known;
        _preferences.Add(new T());
        SetDirty();
        return (T)_preferences[^1];
    }

    public void Erase(OfferRecord record)
    {
        if (_offers.Remove(record))
            SetDirty();
    }

    /// <summary>
    /// Erases the records that their retention no longer keeps, except those in use. In case the clock is wrong, the runs
    /// of each campaign's offer that began last stay, and those with the latest steps. They are counted apart by whether
    /// they were bought and whether they have ended.
    /// </summary>
    public void Clean(IEnumerable<OfferRecord>? inUse = null)
    {
        var spared = _offers
            .Where(record => record.Campaign != null)
            .GroupBy(record => (record.Reference, record.Purchases.Count > 0, record.IsFulfill))
            .SelectMany(runs =>
                runs.TakeLast(Spare).Concat(runs.OrderBy(record => record.LatestTimestamp).TakeLast(Spare))
            );
        foreach (var record in _offers.FindOutdated().Except(spared).Except(inUse ?? []))
            Erase(record);
        var oldest = TimeMachine.NowUnixSeconds() - InventoryManager.UnhandledDays * TimeMachine.DAY_IN_S;
        foreach (var (offerID, _) in _lateRewards.Where(late => late.Value.Timestamp < oldest).ToList())
        {
            _lateRewards.Remove(offerID);
            SetDirty();
        }
    }
}

using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>Loads the advert journal on first use, and saves it in the background at most once a frame.</summary>
public sealed class AdvertJournalKeeper(IPlatform platform, AdvertItems items)
    : IAdvertStatistics,
        ILateTick,
        IDisposable
{
    public const string ADVERT_JOURNAL = "Adverts.json";

    /// <summary>The most entries that are kept.</summary>
    public const int LIMIT = 1000;

    AdvertJournal? _journal;
    Task _write = Task.CompletedTask;
    bool _isDirty;

    int IAdvertStatistics.WatchedCount => GetWatchCount(AdvertType.Interstitial) + GetWatchCount(AdvertType.Rewarded);
    ItemReference IAdvertStatistics.Token => items.Token;

    AdvertJournal Journal => _journal ?? Load();

    /// <inheritdoc cref="AdvertJournal.Log"/>
    public void Log(AdvertEntry entry, bool count)
    {
        Journal.Log(entry, count);
        Persist();
    }

    public void SetCount(AdvertType type, AdvertAction action, int count)
    {
        Journal.SetCount(type, action, count);
        Persist();
    }

    public int GetCount(AdvertType type, AdvertAction action) => Journal.GetCount(type, action);

    public int GetWatchCount(AdvertType type) => Journal.Counters.GetValueOrDefault(type);

    /// <inheritdoc cref="AdvertJournal.Last"/>
    public AdvertEntry? Last(AdvertType type, string? placement, AdvertAction action, Period period = Period.Total) =>
        Journal.Last(type, placement, action, period);

    public int Count(AdvertType type, string? placement, AdvertAction action, Period period) =>
        Journal.Count(type, placement, action, period);

    public int Count(Predicate<AdvertEntry>? predicate = null) => Journal.Count(predicate);

    public void Reset()
    {
        Journal.Reset();
        Persist();
    }

    [EventHandler(ApplicationEventSignal.CLEANUP)]
    public void Cleanup()
    {
        _write.Wait();
        _journal = new();
        _isDirty = false;
        Persistence.Delete(ADVERT_JOURNAL);
    }

    /// <summary>Drops the oldest entries beyond the limit, and saves at the end of the frame.</summary>
    public void Persist()
    {
        Journal.Entries.RemoveRange(0, Math.Max(0, Journal.Entries.Count - LIMIT));
        _isDirty = true;
    }

    public void LateTick(float dt)
    {
        if (!_isDirty || !_write.IsCompleted)
            return;
        _isDirty = false;
        _write = SaveInBackground(Journal.Clone());
    }

    /// <summary>Returns when every change has been written.</summary>
    public void Flush()
    {
        _write.Wait();
        if (_isDirty)
            Save(Journal);
        _isDirty = false;
    }

    public void Dispose() => Flush();

    static bool Save(AdvertJournal journal) => Persistence.Save(ADVERT_JOURNAL, Json.Serialize(journal));

    Task SaveInBackground(AdvertJournal copy) => platform.Background(() => Save(copy));

    AdvertJournal Load()
    {
        _journal = SavedDocument.Load<AdvertJournal>(ADVERT_JOURNAL, "[Advert]", read =>
            read.Entries.All(e => e != null)
        ) ?? new();
        Persist();
        return _journal;
    }
}

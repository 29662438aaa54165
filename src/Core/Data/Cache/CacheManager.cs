using Newtonsoft.Json;

namespace Core.Data;

/// <summary>Maintains the download journal and removes expired entries shortly after start-up, then hourly.</summary>
public sealed class CacheManager(EventDispatcher dispatcher, Loop loop) : ICheatProvider, ILateTick, IDisposable
{
    const float FirstClearing = 6 * TimeMachine.MINUTE_IN_S;

    readonly DocumentWriter _writer = new();
    readonly CancellationTokenSource _end = new();
    readonly CacheJournal _journal = Load();

    public int Priority => 2;

    public IEnumerable<CheatList> Cheats => [new("Kestrane", 450, new CheatItem.Button("Inspect Cache", () =>
                {
                    dispatcher.Dispatch(
                        new CheatEvent(CheatEvent.SHOW_INFO, Json.Serialize(_journal, Formatting.Indented))
                    );
                    return CheatAction.None;
                }), new CheatItem.Button("Cleanup Cache", () =>
                {
                    _journal.Clear(false);
                    return CheatAction.Hide;
                }))];

    public void Cache(CacheEntry entry) => _journal.Add(entry);

    public void Purge(string key) => _journal.Purge(key);

    public T? Get<T>(string key)
        where T : CacheEntry => _journal.Get(key) as T;

    public void LateTick(float dt)
    {
        if (_writer.IsReady && (_journal.Dirty || _writer.HasFailed))
            Save();
    }

    public void Dispose()
    {
        _end.Cancel();
        if (!_writer.Wait() || _journal.Dirty)
            Save();
        _writer.Wait();
    }

    [Inject]
    void Start() => Observe().Forget();

    void Save()
    {
        _journal.Dirty = false;
        _writer.Start([
            new(
                CacheJournal.FILENAME,
                Json.Serialize(_journal, Constants.Debug ? Formatting.Indented : Formatting.None)
            ),
        ]);
    }

    async Task Observe()
    {
        for (var pause = FirstClearing; ; pause = TimeMachine.HOUR_IN_S)
        {
            await loop.Delay(pause, _end.Token);
            _journal.Clear(false);
        }
    }

    /// <summary>Loads the journal. An unreadable one is replaced, since its items can be downloaded again.</summary>
    static CacheJournal Load()
    {
        if (Persistence.Load(CacheJournal.FILENAME) is not { Length: > 0 } text)
            return new();
        try
        {
            if (Json.Deserialize<CacheJournal>(text) is { } journal)
                return journal;
        }
        catch (Exception ex)
        {
            Log.Warning($"[Cache] The journal cannot be read: {ex.Reason()}");
        }
        return new() { Dirty = true };
    }
}

using Newtonsoft.Json;

namespace Game.Services.Analytics;

/// <summary>
/// Holds events that count only if the player never returns. They are on disk while the window has no focus, so a
/// game that ends meanwhile sends them at its next start.
/// </summary>
[Setup(Grant = [SetupID.DeferredAnalytics], Dependency = [SetupID.Analytics])]
sealed class DeferredAnalyticsManager(QMXImpl qmx, Loop loop) : IDeferredAnalyticsManager, ISetupable
{
    public const string CACHE_FILE = "DeferredAnalytics.json";

    readonly List<DeferredAnalyticsEvent> _events = [];

    /// <summary>Unless this is set, the file belongs to another run and must not be touched.</summary>
    bool _isCacheRead;

    public Task<bool> Setup()
    {
        _events.AddRange(LoadDiskCache());
        _isCacheRead = true;
        SendEvents();
        return Task.FromResult(true);
    }

    public void CancelEvent(IDeferredAnalyticsEvent? stored)
    {
        if (_events.RemoveAll(known => known == stored) == 0 || !Persistence.Exists(CACHE_FILE))
            return;
        if (_events.Count > 0)
            SaveDiskCache();
        else
            ClearDiskCache();
    }

    public IDeferredAnalyticsEvent StoreEvent(string name, Properties? properties = null)
    {
        var stored = new DeferredAnalyticsEvent { EventName = name, Properties = properties?.Clone() };
        _events.Add(stored);
        if (!loop.HasFocus)
            SaveDiskCache();
        return stored;
    }

    static IEnumerable<DeferredAnalyticsEvent> LoadDiskCache()
    {
        try
        {
            var events = Json.Deserialize<List<DeferredAnalyticsEvent?>>(Persistence.Load(CACHE_FILE) ?? "");
            return events?.OfType<DeferredAnalyticsEvent>() ?? [];
        }
        catch (JsonException ex)
        {
            Log.Warning($"[DeferredAnalytics] {CACHE_FILE} is damaged: {ex.Reason()}");
            return [];
        }
    }

    void SendEvents()
    {
        if (_events.Count == 0)
            return;
        foreach (var stored in _events)
        {
            if (Constants.Admin)
                Log.Info($"[DeferredAnalytics] track {stored.EventName}");
            qmx.LogEvent(stored.EventName, stored.Properties);
        }
        _events.Clear();
        qmx.Persist(); // The events must be in the queue files before their own file goes.
        ClearDiskCache();
    }

    [EventHandler(ApplicationEventSignal.UNFOCUS, priority: int.MaxValue)]
    void SaveDiskCache()
    {
        if (_isCacheRead && _events.Count > 0)
            Persistence.Save(CACHE_FILE, Json.Serialize(_events));
    }

    [EventHandler(ApplicationEventSignal.FOCUS)]
    void ClearDiskCache()
    {
        if (_isCacheRead && Persistence.Exists(CACHE_FILE))
            Persistence.Delete(CACHE_FILE);
    }

    /// <summary>The saved data is about to be deleted. The next start begins as a new player.</summary>
    [EventHandler(ApplicationEventSignal.FLUSH)]
    void Deactivate() => _isCacheRead = false;

    sealed class DeferredAnalyticsEvent : IDeferredAnalyticsEvent
    {
        [JsonProperty("eventName", Required = Required.Always)]
        public string EventName { get; init; } = "";

        [JsonProperty("properties")]
        public Properties? Properties { get; init; }
    }
}

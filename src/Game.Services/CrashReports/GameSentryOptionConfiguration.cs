using System.Globalization;
using Sentry;
using Sentry.Extensibility;

namespace Game.Services.CrashReports;

/// <summary>Applies the current <see cref="SentryConfig"/> to the crash reporter, and filters and tags reports.</summary>
sealed class GameSentryOptionConfiguration
{
    const long MB = 1024 * 1024;
    const float MinSampleRate = 0.1f;

    readonly ISettings _settings;
    readonly SentryConfig _shipped;
    readonly long _startupGametime = TimeMachine.NowUnixSeconds();
    readonly long _startupRealtime = TimeMachine.NowUnixSeconds(timelapse: false);

    /// <summary>Replaced as a whole on each change, because errors are reported from any thread.</summary>
    (string ID, Action<SentryEvent> Process)[] _processors = [];
    SentryOptions? _options;
    int _count;

    public GameSentryOptionConfiguration(SentrySettings shipped, ISettings settings)
    {
        _settings = settings;
        _shipped = shipped.Configs.Find(config => config.Environment == Environment)
            ?? SentryConfig.CreateDefault(Environment);
        Config = SentryConfig.CreatePersist(settings, Environment) ?? _shipped;
    }

    public static SentryEnvironment Environment =>
        Constants.Admin ? SentryEnvironment.Development : SentryEnvironment.Production;

    /// <summary>The name of the remote parameter that replaces this build's configuration.</summary>
    public static string ConfigID => SentryConfig.IdOf(Environment);

    public SentryConfig Config { get; private set; }

    public void Configure(SentryOptions options)
    {
        _options = options;
        options.Release = $"{BuildConstants.Title}@{Device.Version}+{Device.VersionCode}";
        options.Environment = Environment.ToString();
        options.AddExceptionFilter(new SentryExceptionFilter());
        options.AddTransactionProcessor(new SentryTransactionProcessor());
        options.SetBeforeSend(OnBeforeSend);
        ApplyConfig(Config);
    }

    /// <summary>Applies and stores a remote configuration; <c>null</c> returns to the shipped one.</summary>
    public void UpdateConfig(SentryConfig? config)
    {
        if (config == null && Config != _shipped)
        {
            ApplyConfig(_shipped);
            SentryConfig.DeletePersist(_settings);
        }
        else if (config?.Environment == Environment && config.Hash != Config.Hash)
        {
            ApplyConfig(config);
            config.Persist(_settings);
        }
    }

    /// <summary>Adds a step that can change each report before it is sent, unless the id is taken.</summary>
    public void AddProcessor(string id, Action<SentryEvent> processor)
    {
        if (!Array.Exists(_processors, known => known.ID == id))
            _processors = [.. _processors, (id, processor)];
    }

    public void RemoveProcessor(string id) => _processors = Array.FindAll(_processors, known => known.ID != id);

    void ApplyConfig(SentryConfig config)
    {
        Config = config;
        if (_options == null)
            return;
        _options.SampleRate = config.SampleRate >= MinSampleRate ? Math.Min(1, config.SampleRate) : null;
        _options.TracesSampleRate = Math.Clamp(config.TracesSampleRate, 0, 1);
        _options.MaxBreadcrumbs = Math.Max(0, config.MaxBreadcrumbs);
    }

    SentryEvent? OnBeforeSend(SentryEvent report)
    {
        if (Interlocked.Increment(ref _count) >= Config.EventLimit)
            return null;

        var heap = GC.GetGCMemoryInfo();
        var used = GC.GetTotalMemory(forceFullCollection: false);
        var committed = Math.Max(used, heap.TotalCommittedBytes);
        var resident = System.Environment.WorkingSet;
        Tag("client.gametime", TimeMachine.NowUnixSeconds() - _startupGametime);
        Tag("client.realtime", TimeMachine.NowUnixSeconds(timelapse: false) - _startupRealtime);
        Tag("memory.total_allocated", (resident - (committed - used)) / MB);
        Tag("memory.reserved", resident / MB);
        Tag("memory.reserved_unused", (committed - used) / MB);
        Tag("memory.managed_heap_size", committed / MB);
        Tag("memory.managed_used_size", used / MB);

        foreach (var (id, process) in _processors)
        {
            try
            {
                process(report);
            }
            catch (Exception ex)
            {
                Log.Warning($"[Sentry] The step '{id}' failed: {ex}"); // An error would be reported in turn.
            }
        }
        return report;

        void Tag(string name, long value) => report.SetTag(name, value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Drops network failures and cancellations, which are not faults of the game.</summary>
    sealed class SentryExceptionFilter : IExceptionFilter
    {
        public bool Filter(Exception ex) =>
            ex is HttpRequestException or DownloadException or OperationCanceledException;
    }

    /// <summary>Drops the traces that the reporter starts by itself.</summary>
    sealed class SentryTransactionProcessor : ISentryTransactionProcessor
    {
        public SentryTransaction? Process(SentryTransaction transaction) =>
            transaction.Name is "runtime.initialization" or "scene.loading" ? null : transaction;
    }
}

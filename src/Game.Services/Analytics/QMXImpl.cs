namespace Game.Services.Analytics;

/// <summary>
/// Turns analytics calls into lines for the collector. Calls are held in memory until the player has consented, and
/// for the whole run if there is no collector.
/// </summary>
[Setup(Grant = [SetupID.Analytics], Dependency = [SetupID.Session, SetupID.GDPR])]
sealed class QMXImpl(ISettings settings, DependencyContainer container) : QMX, ISetupable, ITick, IDisposable
{
    /// <summary>The collector's key in the <see cref="ServerConfig"/>.</summary>
    public const string QMXServerURL = "QMXServerURL";
    public const string KEY = "System.Analytics";
    public const string VERBOSE_KEY = "System.Analytics.Verbose";
    public const string SET_PROPS = "updateUserInfo";
    public const string LOG_EVENT = "logEvent";
    public const int MaxHeldCalls = 2000;

    [Inject]
    readonly IProfileManager _profileManager = null!;

    [Inject]
    readonly ServerConfig _serverConfig = null!;

    readonly SortedList<string, string> _parameters = new(StringComparer.Ordinal);
    readonly Queue<HeldCall> _cache = [];
    QMXService? _service;

    public bool Active { get; private set; } = Constants.Analytics || settings.GetText(KEY) == bool.TrueString;
    public bool VerboseLogs => settings.GetText(VERBOSE_KEY) == bool.TrueString;

    /// <summary>The latest calls that no collector has taken, oldest first.</summary>
    public IReadOnlyCollection<HeldCall> Held => _cache;

    /// <summary>The parameters that are sent with every event.</summary>
    public IReadOnlyDictionary<string, string> Parameters => _parameters;

    public Task<bool> Setup()
    {
        if (_serverConfig.Get(QMXServerURL) is { } url)
            _service = container.Create<QMXService>(new QMXClient(url, _profileManager.UserID));
        else
            Log.Warning("[QMX] Service NOT available: server URL is not setuped!");

        SetProperties(
            new()
            {
                { "platform", Device.Platform },
                { "vendor_id", Device.VendorID },
                { "current_version", Device.Version },
            }
        );
        if (Constants.Admin)
            SetProperty("admin", true);

        while (_service != null && _cache.TryDequeue(out var call))
        {
            if (call.Event == null)
                SetProperties(call.Properties);
            else
                LogEvent(call.Event, call.Properties);
        }
        return Task.FromResult(true);
    }

    public bool Switch()
    {
        Active = !Active;
        settings.Set(KEY, Active.ToString());
        return Active;
    }

    public bool Verbose()
    {
        settings.Set(VERBOSE_KEY, (!VerboseLogs).ToString());
        return VerboseLogs;
    }

    public void SetProperty(string property, object? value) => SetProperties(new() { { property, value } });

    public void SetProperties(Properties properties)
    {
        if (!Active)
            return;
        if (_service == null)
        {
            Hold(null, properties);
            return;
        }
        using var _ = PropertiesScope.Create(out var line);
        line.Merge("eventType", SET_PROPS);
        Copy(properties, line);
        _service.Send(line);
    }

    public void SetParameter(string parameter, object? value)
    {
        if (value == null)
            _parameters.Remove(parameter);
        else
            _parameters[parameter] = Properties.TextOf(value);
    }

    public void SetParameters(Properties parameters)
    {
        foreach (var (key, value) in parameters)
            SetParameter(key, value);
    }

    public void LogEvent(string name, Properties? properties = null)
    {
        if (!Active)
            return;
        if (Constants.Admin && VerboseLogs)
            Echo(name, properties);
        if (_service == null)
        {
            Hold(name, properties);
            return;
        }
        using var _ = PropertiesScope.Create(out var line);
        line.Merge("timestamp_client", TimeMachine.NowUnixSeconds());
        Copy(_parameters, line);
        line.Merge("eventType", LOG_EVENT);
        line.Merge("event", name);
        Copy(properties, line);
        _service.Send(line);
    }

    public void Reinit(string userID, string? userSeed)
    {
        _service?.Reinitialize(userID);
        SetProperties(
            new()
            {
                { "platform", Device.Platform },
                { "vendor_id", Device.VendorID },
                { "profile_seed", userSeed },
                { "current_version", Device.Version },
                { "inactive", "$$unset" },
                { "admin", Constants.Admin ? true : null },
            }
        );
    }

    public void Tick(float dt) => _service?.Tick(dt);

    /// <summary>Writes all recorded lines to disk and waits for the write.</summary>
    [EventHandler(ApplicationEventSignal.PAUSE, priority: int.MaxValue)]
    [EventHandler(ApplicationEventSignal.QUIT, priority: int.MaxValue)]
    public void Persist()
    {
        if (Active)
            _service?.PersistNow();
    }

    public void Dispose() => _service?.Dispose();

    [EventHandler(ApplicationEventSignal.FLUSH)]
    void OnFlush()
    {
        Active = false;
        _service?.WaitForFiles(); // The save folder is about to be emptied.
    }

    [EventHandler(ApplicationEventSignal.RESUME)]
    void OnResume()
    {
        if (Active)
            _service?.UpdateSession();
    }

    /// <summary>Copies pairs into a line. A repeated key keeps its first position and takes the later value.</summary>
    static void Copy(IEnumerable<KeyValuePair<string, string>>? pairs, Properties line)
    {
        foreach (var (key, value) in pairs ?? [])
            line.Merge(key, value);
    }

    void Hold(string? name, Properties? properties)
    {
        if (_cache.Count == MaxHeldCalls)
            _cache.Dequeue();
        _cache.Enqueue(new(name, properties?.Clone() ?? []));
    }

    void Echo(string name, Properties? properties)
    {
        var fields = _parameters.Concat(properties ?? []).Select(pair => $"\n    {pair.Key}: {pair.Value}");
        Log.Info($"[QMX] Track - {name}{string.Concat(fields)}");
    }

    /// <param name="Event">The event's name, or <c>null</c> for user properties.</param>
    public readonly record struct HeldCall(string? Event, Properties Properties);
}

namespace Game.Economy.Adverts;

/// <summary>Chooses the active advert configuration, and knows whether adverts are on at all.</summary>
public sealed class AdvertRepository(
    RequirementChecker checker,
    AdvertExperienceSettings experience,
    ISettings deviceSettings
)
{
    /// <summary>The device setting that lists ad units while the server has switched adverts off.</summary>
    public const string KEY = "System.Advert.DISABLED";
    public const string DEFAULT_CONFIG_ID = "Default";

    internal const string NoConfigError = "[Advert] No suitable AdvertConfig found, advert is disabled";

    [Inject]
    readonly IRemoteConfigRepository _remote = null!;

    /// <summary>Only admin builds have it.</summary>
    [Inject(Optional = true)]
    readonly IAutomationEnvironment? _environment = null;

    readonly List<(string ID, AdvertSettings Settings)> _settings = [];
    bool _enabled = true;
    string? _adUnitsSetupKey;

    /// <summary>Raised when the active configuration or <see cref="Enabled"/> changes.</summary>
    public event Action? Updated;

    public bool Enabled =>
        _enabled
        && !Device.WebGL
        && !Device.WindowsUniversal
        && _environment?.GetBool(AutomationParameters.NO_ADS) != true;

    public AdvertConfig? Config { get; private set; }
    public IEnumerable<AdvertConfig> Configs => _settings.Select(entry => entry.Settings.Config);
    public bool RewardedTokensEnabled => experience.RewardedTokensEnabled;

    public static string GetAdUnitsSetupKey(AdvertConfig config)
    {
        AdUnit[] units =
        [
            config.RewardedAdUnit,
            config.SecondaryRewardedAdUnit,
            config.InterstitialAdUnit,
            config.SecondaryInterstitialAdUnit,
            config.BannerAdUnit,
        ];
        return string.Join('|', units.Select(unit => $"{unit.ID}:{unit.Name}").Prepend(config.ID));
    }

    /// <summary>Adds a configuration. The first one registered under an ID keeps it.</summary>
    public void Register(AdvertSettings settings)
    {
        var id = settings.Config.ID;
        Log.Info($"[Advert] Register AdvertConfig {id}");
        if (!string.IsNullOrWhiteSpace(id) && Find(id) == null)
            _settings.Add((id, settings));
    }

    public void Unregister(AdvertSettings settings) => _settings.RemoveAll(entry => entry.ID == settings.Config.ID);

    public AdvertConfig? Get(string id) => experience.Config is { } imposed && imposed.ID == id ? imposed : Find(id);

    /// <summary>Chooses the active configuration anew and returns it.</summary>
    public AdvertConfig? Refresh()
    {
        var previous = Config?.ID;
        Config = experience.Config ?? FindSuitable() ?? Find(DEFAULT_CONFIG_ID);
        if (Config == null)
            Log.Error(NoConfigError);
        else if (Config.ID != previous)
            Log.Info($"[Advert] AdvertConfig {Config.ID} is applied!");
        return Config;
    }

    /// <summary>Returns whether the configuration's units differ from those of the previous call.</summary>
    public bool TryMarkAdUnitsSetupRequired(AdvertConfig? config)
    {
        if (config == null)
            return false;
        var previous = _adUnitsSetupKey;
        _adUnitsSetupKey = GetAdUnitsSetupKey(config);
        return _adUnitsSetupKey != previous;
    }

    AdvertConfig? Find(string id)
    {
        foreach (var entry in _settings)
            if (entry.ID == id)
                return entry.Settings.Config;
        return null;
    }

    AdvertConfig? FindSuitable()
    {
        foreach (var (_, settings) in _settings)
            if (settings.Config.Requirements is { Count: > 0 } requirements && checker.Check(requirements))
                return settings.Config;
        return null;
    }

    [Inject]
    void Inject(List<AdvertSettings> settings) => settings.ForEach(Register);

    [ExperienceUpdateHandler(AdvertExperienceKey.KEY)]
    void OnExperienceUpdate()
    {
        var previous = Config;
        if (!ReferenceEquals(Refresh(), previous))
            Updated?.Invoke();
    }

    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate()
    {
        var (wasEnabled, previous) = (Enabled, Config?.ID);
        var isChanged = false;
        foreach (var (id, settings) in _settings)
            isChanged |= settings.Refresh(_remote) && id == previous;
        _enabled = !_remote.Get<bool>("advert_disabled");
        StoreDisabledUnits();
        Refresh();
        if (Config?.ID == previous && !isChanged && Enabled == wasEnabled)
        {
            Log.Info("[Advert] Remote config update: no advert changes");
            return;
        }
        Log.Info(
            $"[Advert] Remote config update: enabled={wasEnabled}->{Enabled}, "
                + $"config={previous ?? "null"}->{Config?.ID ?? "null"}, settingsUpdated={isChanged}"
        );
        Updated?.Invoke();
    }

    void StoreDisabledUnits()
    {
        if (Enabled && deviceSettings.Has(KEY))
            deviceSettings.Remove(KEY);
        else if (!Enabled && Get("AdvertConfig:Empty") is { } empty)
            deviceSettings.Set(KEY, $"{empty.RewardedAdUnit.ID},{empty.InterstitialAdUnit.ID}");
        else
            return;
        deviceSettings.Save();
    }
}

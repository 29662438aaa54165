namespace Core.Localization;

/// <inheritdoc cref="ILocalizationManager"/>
[Setup(Grant = [SetupID.Localization])]
public sealed partial class LocalizationManager(LocalizationCatalog catalog) : ILocalizationManager, ISetupable
{
    [Inject]
    readonly FontManager _fonts = null!;

    readonly List<TextSource> _sources = [];
    readonly List<ILocalizable> _localizables = [];
    readonly HashSet<string> _missing = [];
    Dictionary<string, string> _texts = [];

    /// <summary>The latest choice. It becomes <see cref="Locale"/> once all tables have loaded.</summary>
    Locale _requested = Language.Get();

    public Locale Locale { get; private set; } = Language.Get();

    public async Task<bool> Setup()
    {
        _fonts.SetupFontFallbacks(Locale);
        foreach (var config in catalog.Configs)
            _sources.Add(new(new LocalizationProvider(config.ID, config)));
        await Load(_requested);
        return true;
    }

    public void AddLocalizable(ILocalizable localizable)
    {
        if (!_localizables.Contains(localizable))
            _localizables.Add(localizable);
    }

    public void RemoveLocalizable(ILocalizable localizable) => _localizables.Remove(localizable);

    public async Task Register(ILocalizationProvider provider)
    {
        if (_sources.Exists(source => source.Provider == provider))
            return;
        _sources.Add(new(provider));
        await Load(_requested);
    }

    public void Unregister(string id) => Unregister(source => source.Provider.ID == id);

    public void Unregister(ILocalizationProvider provider) => Unregister(source => source.Provider == provider);

    public void SetNewLocale(Locale locale) => Set(locale).Forget();

    /// <summary>Switches the language. Completes early if another one is chosen during loading.</summary>
    public Task Set(Locale locale)
    {
        Language.Set(locale);
        return Reload(locale);
    }

    /// <summary>Switches back to the system's language.</summary>
    public Task Unset()
    {
        Language.Unset();
        return Reload(Language.Get());
    }

    /// <summary>Whether any table has loaded. This is <c>false</c> during the first frames.</summary>
    public bool HasTexts => _texts.Count > 0;

    public bool Has(string key) => _texts.ContainsKey(key);

    public IEnumerable<ILocalizationProvider> FindProviders(string key) =>
        _sources.Where(source => source.Table.ContainsKey(key)).Select(source => source.Provider);

    public string Localize(string? key, params object[] parameters)
    {
        if (string.IsNullOrEmpty(key))
            return "";
        var parts = key.Split(':');
        if (parts.Length > 1)
            parameters = parts[1].Split(';');
        if (Constants.DebugLocales)
            return parts[0];
        if (!_texts.TryGetValue(parts[0], out var text))
        {
            if (_missing.Add(parts[0]))
                Log.Warning($"{Locale}: no localization for key: {parts[0]}");
            text = key;
        }
        else if (parameters.Length > 0)
            text = Parameterize(text, parameters);
        return text.ReplaceZWSP();
    }

    string Parameterize(string text, object[] parameters)
    {
        var values = Array.ConvertAll(parameters, p => p switch
            {
                LocalizationText { IsLiteral: true } literal => literal.Key,
                LocalizationText inner => Localize(inner.Key, inner.Parameters),
                _ => p,
            });
        try
        {
            return string.Format(Time.Culture, text, values);
        }
        catch (FormatException ex)
        {
            Log.Error($"Error in text parameterization: {text}\n{string.Join('\n', values)}", ex);
            return text;
        }
    }

    Task Reload(Locale locale)
    {
        _fonts.SetupFontFallbacks(locale);
        foreach (var source in _sources)
            source.Invalidate();
        return Load(locale);
    }

    /// <summary>Keeps the current texts until every table has loaded. The latest choice wins.</summary>
    async Task Load(Locale locale)
    {
        _requested = locale;
        while (_requested == locale && _sources.Find(source => !source.IsLoaded(locale)) is { } next)
            await next.Load(locale);
        if (_requested != locale)
            return;

        Locale = locale;
        foreach (var source in _sources)
            source.Commit();
        Merge();
    }

    void Unregister(Predicate<TextSource> match)
    {
        if (_sources.RemoveAll(match) > 0)
            Merge();
    }

    /// <summary>If several sources define a key, the one registered first wins.</summary>
    void Merge()
    {
        var texts = new Dictionary<string, string>();
        foreach (var source in _sources)
        foreach (var (key, text) in source.Table)
            texts.TryAdd(key, text);
        if (Constants.Admin)
            foreach (var key in texts.Keys)
                ContentNames.Define(typeof(LocalizationText), key);
        _texts = texts;
        _missing.Clear();
        SetFormats();
        Refresh();
    }

    void Refresh()
    {
        foreach (var localizable in _localizables.ToArray())
            Log.Guard(localizable.Localize);
    }

    /// <summary>Applies the language's formats for numbers, dates and time spans.</summary>
    void SetFormats()
    {
        Time.Culture = LocaleFormat.Read(_texts);
        Set(TimeInterval.Day, "time.day");
        Set(TimeInterval.Hour, "time.hour");
        Set(TimeInterval.Minute, "time.minute");
        Set(TimeInterval.Second, "time.second");
        Time.SetPair(_texts.GetValueOrDefault("time.pair") ?? "{0} {1}");

        void Set(TimeInterval interval, string key)
        {
            if (_texts.TryGetValue(key, out var literal))
                Time.SetLiteral(interval, literal);
        }
    }
}

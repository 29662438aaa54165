namespace Core.Localization;

/// <summary>A source of texts with its table: the one that is shown, and the one that is on its way.</summary>
sealed class TextSource(ILocalizationProvider provider)
{
    Locale? _locale;
    Task<Dictionary<string, string>>? _loading;

    public ILocalizationProvider Provider => provider;
    public Dictionary<string, string> Table { get; private set; } = [];

    public bool IsLoaded(Locale locale) => _locale == locale && _loading is { IsCompleted: true };

    public Task Load(Locale locale)
    {
        if (_locale == locale && _loading != null)
            return _loading;
        _locale = locale;
        return _loading = Read(locale);
    }

    /// <summary>Reads it anew next time.</summary>
    public void Forget() => _loading = null;

    public void Show() => Table = _loading!.Result;

    /// <summary>Without its table the game is short of some texts, not of all of them.</summary>
    async Task<Dictionary<string, string>> Read(Locale locale)
    {
        var table = new Dictionary<string, string>();
        try
        {
            table = TextTable.Parse(await provider.Load(locale));
        }
        catch (Exception why)
        {
            Log.Error($"[Localization] {provider.ID}, {locale}: {why.Message}", why);
        }
        if (table.Count == 0)
            Log.Warning($"[Localization] {provider.ID} has no texts for {locale}");
        return table;
    }
}

namespace Core.Localization;

/// <summary>Holds a provider's current table and the one that is loading.</summary>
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

    /// <summary>Makes the next <see cref="Load"/> read the table again.</summary>
    public void Invalidate() => _loading = null;

    public void Commit() => Table = _loading!.Result;

    /// <summary>Returns an empty table on failure, so that the other sources still load.</summary>
    async Task<Dictionary<string, string>> Read(Locale locale)
    {
        var table = new Dictionary<string, string>();
        try
        {
            table = TextTable.Parse(await provider.Load(locale));
        }
        catch (Exception ex)
        {
            Log.Error($"[Localization] {provider.ID}, {locale}: {ex.Message}", ex);
        }
        if (table.Count == 0)
            Log.Warning($"[Localization] {provider.ID} has no texts for {locale}");
        return table;
    }
}

namespace Core.Localization;

/// <summary>Lists the sources of the game's own texts.</summary>
public sealed record LocalizationCatalog(params IReadOnlyList<LocalizationConfig> Configs)
{
    /// <summary>One table per language, and one for texts that are the same in all of them.</summary>
    public static LocalizationCatalog Own { get; } =
        new(
            new(
                "game",
                [
                    .. Enum.GetValues<Locale>()
                        .Select(locale => new LocalizationData(locale, new($"texts/{locale.Code()}"))),
                ]
            ),
            new("shared", new LocalizationData(Locale.EN, new("texts/shared")))
        );
}

/// <summary>The tables of one source of texts, by language.</summary>
public sealed record LocalizationConfig(string ID, params IReadOnlyList<LocalizationData> Localizations)
{
    /// <summary>Returns the language's table, or the first table if the language has none.</summary>
    public LocalizationData? Get(Locale locale) =>
        Localizations.FirstOrDefault(data => data.Locale == locale) ?? Localizations.FirstOrDefault();
}

public sealed record LocalizationData(Locale Locale, AssetReference<string> Asset);

/// <inheritdoc/>
public sealed class LocalizationProvider(string id, LocalizationConfig? config) : ILocalizationProvider
{
    public string ID => id;

    public Task<string?> Load(Locale locale) => Task.FromResult(config?.Get(locale)?.Asset.Load());
}

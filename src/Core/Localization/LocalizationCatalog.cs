namespace Core.Localization;

/// <summary>Where the texts of the game itself come from.</summary>
public sealed record LocalizationCatalog(params IReadOnlyList<LocalizationConfig> Configs)
{
    /// <summary>One table for each language, and one for what all of them write alike.</summary>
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

/// <summary>One source of texts in its languages.</summary>
public sealed record LocalizationConfig(string ID, params IReadOnlyList<LocalizationData> Localizations)
{
    /// <summary>The first one serves languages it does not have.</summary>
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

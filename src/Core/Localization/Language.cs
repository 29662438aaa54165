namespace Core.Localization;

/// <summary>The language that the player chose, or else the system's.</summary>
public static class Language
{
    public const string KEY = "System.Language.Default";

    static ISettings Settings => Running<ISettings>.Service;

    public static Locale Get() =>
        Enum.TryParse<Locale>(Settings.GetText(KEY), out var chosen) && Enum.IsDefined(chosen)
            ? chosen
            : GetSystemLanguage();

    public static Locale GetSystemLanguage() =>
        Running<IPlatform>.Service.Language.Split('-', '_')[0].ToLowerInvariant() switch
        {
            "ar" => Locale.AR,
            "de" => Locale.DE,
            "es" => Locale.ES,
            "fr" => Locale.FR,
            "it" => Locale.IT,
            "ja" => Locale.JA,
            "ko" => Locale.KO,
            "pt" => Locale.PT,
            "ru" => Locale.RU,
            "zh" => Locale.ZH,
            _ => Locale.EN,
        };

    public static void Set(Locale locale)
    {
        Settings.Set(KEY, locale.ToString());
        Settings.Save();
    }

    /// <summary>Clears the choice, so that the system's language is used.</summary>
    public static void Unset()
    {
        Settings.Remove(KEY);
        Settings.Save();
    }

    /// <summary>Returns the code that file names and keys use for a language.</summary>
    public static string Code(this Locale locale) =>
        locale switch
        {
            Locale.PT => "ptbr",
            _ when Enum.IsDefined(locale) => locale.ToString().ToLowerInvariant(),
            _ => throw new ArgumentOutOfRangeException(nameof(locale), locale, null),
        };
}

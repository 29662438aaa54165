using Engine.Graphics;

namespace Core.Localization;

/// <summary>The fallback fonts of each main font. Fonts are named by their family, as their files begin.</summary>
public sealed class FontSettings
{
    public IReadOnlyList<FontConfig?> Configs { get; init; } = [];
}

public sealed class FontConfig
{
    public string? MainFont { get; init; }

    /// <summary>The fallbacks of every language, searched after the language's own.</summary>
    public IReadOnlyList<string?> DefaultFallbacks { get; init; } = [];
    public IReadOnlyList<FontFallback> Fallbacks { get; init; } = [];
}

/// <summary>The fallback fonts of one language.</summary>
public sealed class FontFallback
{
    public Locale Locale { get; init; }
    public IReadOnlyList<string?> Fonts { get; init; } = [];
}

/// <summary>
/// Orders the fallback fonts for the player's language. This decides the look of characters that several fonts have,
/// such as Chinese characters in another player's name.
/// </summary>
public sealed class FontManager(FontSettings? settings)
{
    public void SetupFontFallbacks(Locale locale)
    {
        foreach (var config in settings?.Configs.OfType<FontConfig>() ?? [])
            Setup(config, locale);
    }

    static void Setup(FontConfig config, Locale locale)
    {
        if (LoadFont(config.MainFont) is not { } main)
            return;
        foreach (var font in main.Fallbacks)
            Log.Info($"[FontManager] Clear fallback {font.Name} from {main.Name}");
        main.Fallbacks.Clear();
        var own = config.Fallbacks.FirstOrDefault(fallback => fallback.Locale == locale)?.Fonts ?? [];
        foreach (var font in own.Concat(config.DefaultFallbacks).Select(LoadFont).OfType<FontAsset>())
        {
            main.Fallbacks.Add(font);
            Log.Info($"[FontManager] Add font {font.Name} as fallback to {main.Name}");
        }
    }

    static FontAsset? LoadFont(string? name)
    {
        Log.Info($"[FontManager] Load font {name}");
        var font = FontAsset.Find(name);
        if (font == null)
            Log.Error(
                name == null ? "[FontManager] LoadFont: assetRef == null" : $"[FontManager] Can't load font '{name}'"
            );
        return font;
    }
}

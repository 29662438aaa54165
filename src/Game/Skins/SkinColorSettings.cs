using System.Diagnostics.CodeAnalysis;

namespace Game.Skins;

/// <summary>The skins of both themes. The stages of the building refer to them by index.</summary>
public sealed class SkinColorSettings
{
    public IReadOnlyList<SkinDataSetting?> Skins { get; init; } = [];
    public IReadOnlyList<SkinDataSetting?> DarkSkins { get; init; } = [];

    /// <summary>Wraps any integer into the range of a list.</summary>
    public static int NormalizeIndex(int index, int count) => (index % count + count) % count;

    public static bool TryGetSkin(
        IReadOnlyList<SkinDataSetting?>? skins,
        int skin,
        [NotNullWhen(true)] out SkinDataSetting? result
    )
    {
        result = skins is { Count: > 0 } ? skins[NormalizeIndex(skin, skins.Count)] : null;
        return result != null;
    }

    /// <summary>Returns a skin. The light one stands in for a missing dark one.</summary>
    public SkinDataSetting? GetSkin(int skin, bool isDark) =>
        isDark && TryGetSkin(DarkSkins, skin, out var found) || TryGetSkin(Skins, skin, out found) ? found : null;
}

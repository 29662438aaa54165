namespace Engine.Graphics;

/// <summary>A bundled font family. Its files are opened when a text first needs them.</summary>
public sealed class FontAsset
{
    internal FontAsset(string name) => Name = name;

    public string Name { get; }

    /// <summary>
    /// The fonts that are searched, in order, for characters that this one lacks. Unlisted fonts come last.
    /// </summary>
    public List<FontAsset> Fallbacks { get; } = [];

    /// <summary>Returns the family of this name, or <c>null</c> if it is not bundled.</summary>
    public static FontAsset? Find(string? name) => Fonts.Find(name);
}

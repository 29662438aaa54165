using Engine.Graphics;

namespace Kernel.View;

/// <summary>Caches sprites by their look, so that views share them.</summary>
/// <typeparam name="TLook">Everything that the sprite depends on, except the theme.</typeparam>
public static class SharedSprites<TLook>
    where TLook : notnull
{
    static readonly Dictionary<TLook, Sprite> Known = [];

    public static Sprite Of(TLook look, Func<Theme, TLook, Recipe> draw) =>
        Known.TryGetValue(look, out var sprite) ? sprite : Add(look, draw);

    // Separate from Of, which would otherwise allocate the closure on every call.
    static Sprite Add(TLook look, Func<Theme, TLook, Recipe> draw) => Known[look] = new(theme => draw(theme, look));
}

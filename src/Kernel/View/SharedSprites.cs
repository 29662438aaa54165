using Engine.Graphics;

namespace Kernel.View;

/// <summary>Pictures of one kind, each kept once however many views show it.</summary>
/// <typeparam name="TLook">All that the picture depends on, but for the theme.</typeparam>
static class SharedSprites<TLook>
    where TLook : notnull
{
    static readonly Dictionary<TLook, Sprite> Known = [];

    public static Sprite Of(TLook look, Func<Theme, TLook, Recipe> draw)
    {
        if (!Known.TryGetValue(look, out var sprite))
            Known[look] = sprite = new(theme => draw(theme, look));
        return sprite;
    }
}

using Engine.Graphics;

namespace Kernel.View;

/// <summary>The variants of one picture, such as its colors. Looking one up again allocates nothing.</summary>
public sealed class SpriteSet<TLook>(Func<Theme, TLook, Recipe> draw)
    where TLook : notnull
{
    readonly Dictionary<TLook, Sprite> _known = [];

    /// <summary>Creates the set of a picture that is the same in both themes.</summary>
    public SpriteSet(Func<TLook, Recipe> draw)
        : this((_, look) => draw(look)) { }

    public Sprite this[TLook look] => _known.TryGetValue(look, out var sprite) ? sprite : Add(look);

    Sprite Add(TLook look) => _known[look] = new(theme => draw(theme, look));
}

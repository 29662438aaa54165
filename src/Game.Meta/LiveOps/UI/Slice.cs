using Engine.Graphics;

namespace Game.Meta.LiveOps;

/// <summary>A nine-sliced background, such as a slab, a basin or a chip. Text on it is white unless an ink is given.</summary>
public class Slice(Sprite? sprite = null, Ink? ink = null) : Element, IDrawn, IGround
{
    public Sprite? Sprite { get; set; } = sprite;
    public Ink Ink { get; set; } = ink ?? new(Color.White);

    public Ink InkOn(Theme theme, bool isQuiet) => Ink;

    public void Draw(Painter painter)
    {
        if (Sprite != null)
            painter.DrawNineSlice(Sprite, Size);
    }
}

namespace Engine.Graphics;

/// <summary>A recessed area of a panel for pictures, lists and values.</summary>
public class Inlay : Row, IDrawn
{
    static readonly Sprite Background = new(KitArt.Inlay);

    public Inlay()
    {
        Padding = 24;
        Gap = 24;
        Pack = Align.Center;
    }

    public void Draw(Painter painter) => painter.DrawNineSlice(Background, Size);
}

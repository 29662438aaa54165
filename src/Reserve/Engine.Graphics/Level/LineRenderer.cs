namespace Engine.Graphics;

/// <summary>Draws a line with round ends through points in the local space of a level object.</summary>
public sealed class LineRenderer : Component, IDrawn
{
    public Vector2[] Points { get; set; } = [];
    public float Width { get; set; } = 0.5f;
    public Color Color { get; set; } = Color.White;

    public void Draw(Painter painter)
    {
        painter.At = painter.LevelSpaceOf(Object);
        painter.Line(Points, Width, Color);
    }
}

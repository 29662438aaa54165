namespace Engine.Graphics;

/// <summary>An element that shows something itself, below its children.</summary>
public interface IDrawn
{
    /// <summary>In a space of its own: from (0, 0) at the upper left to its size, y downwards.</summary>
    void Draw(Painter painter);
}

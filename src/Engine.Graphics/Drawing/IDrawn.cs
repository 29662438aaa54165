namespace Engine.Graphics;

/// <summary>A component that shows something: an element of the interface below its children, or a part of a level.</summary>
public interface IDrawn
{
    /// <summary>
    /// In a space of its own with y downwards: an element's goes from (0, 0) at the upper left to its size, a level object's has its
    /// middle at (0, 0).
    /// </summary>
    void Draw(Painter painter);
}

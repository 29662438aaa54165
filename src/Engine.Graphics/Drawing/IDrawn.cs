namespace Engine.Graphics;

/// <summary>A component that draws itself: a UI element (behind its children) or a part of a level.</summary>
public interface IDrawn
{
    /// <summary>
    /// Draws in local space, with y pointing down. The origin is the top left of an element, or the center of a level
    /// object.
    /// </summary>
    void Draw(Painter painter);
}

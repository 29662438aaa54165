using System.Numerics;

namespace Engine.Graphics;

/// <summary>An element that takes a press over from its descendants when the pointer moves along its axis.</summary>
public interface IDragArea
{
    /// <param name="travel">The pointer's movement since the press.</param>
    bool AcceptsDrag(Vector2 travel);
}

using System.Numerics;

namespace Engine.Graphics;

/// <summary>An orthographic top-down camera, centered on its object.</summary>
public sealed class Camera : Component
{
    /// <summary>Half the height of the view, in level units.</summary>
    public float HalfHeight { get; set; } = 10;

    /// <summary>The width of the view divided by its height.</summary>
    public float Aspect { get; internal set; } = CanvasDesign.Portrait.Size.X / CanvasDesign.Portrait.Size.Y;

    Vector2 Half => new(HalfHeight * Aspect, HalfHeight);

    /// <summary>Converts a world position to the viewport, from (0, 0) at the bottom left to (1, 1).</summary>
    public Vector2 ToViewport(Vector3 world) => (Flat(world - Object.WorldPosition()) / Half + Vector2.One) / 2;

    public Vector3 ToWorld(Vector2 viewport, float z = 0) =>
        new(Flat(Object.WorldPosition()) + (viewport * 2 - Vector2.One) * Half, z);

    static Vector2 Flat(Vector3 v) => new(v.X, v.Y);
}

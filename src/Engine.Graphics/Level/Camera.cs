using System.Numerics;

namespace Engine.Graphics;

/// <summary>Looks at a level from straight above, at the place of its object. How far away a thing lies does not change its size.</summary>
public sealed class Camera : Component
{
    /// <summary>From the middle of the view to its upper edge, in the level's units.</summary>
    public float HalfHeight { get; set; } = 10;

    /// <summary>Width of the view through its height.</summary>
    public float Aspect { get; internal set; } = Canvas.Design.X / Canvas.Design.Y;

    Vector2 Half => new(HalfHeight * Aspect, HalfHeight);

    /// <summary>From (0, 0) at the lower left of the view to (1, 1).</summary>
    public Vector2 ToViewport(Vector3 world) => (Flat(world - Object.WorldPosition()) / Half + Vector2.One) / 2;

    public Vector3 ToWorld(Vector2 viewport, float z = 0) =>
        new(Flat(Object.WorldPosition()) + (viewport * 2 - Vector2.One) * Half, z);

    static Vector2 Flat(Vector3 v) => new(v.X, v.Y);
}

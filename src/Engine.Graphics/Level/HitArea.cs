using System.Numerics;

namespace Engine.Graphics;

/// <summary>Where a level's object can be touched. What covers also blocks, whether it listens or not.</summary>
public sealed class HitArea(Vector2 size, Action? clicked = null) : Component
{
    /// <summary>In the level's units, around the object's place.</summary>
    public Vector2 Size { get; set; } = size;
    public Action? Clicked { get; set; } = clicked;

    /// <summary>Touched, and let go again.</summary>
    public event Action<bool>? Pressed;

    internal void Press(bool isDown) => Pressed?.Invoke(isDown);

    internal bool Holds(Vector3 world, out float depth)
    {
        var pose = Object.WorldPose();
        depth = pose.Position.Z;
        var inside = new Pose(world with { Z = depth }, Quaternion.Identity, Vector3.One).Within(pose).Position;
        return MathF.Abs(inside.X) <= Size.X / 2 && MathF.Abs(inside.Y) <= Size.Y / 2;
    }
}

using System.Numerics;

namespace Engine.Graphics;

/// <summary>The clickable area of a level object. It blocks the areas behind it even without a handler.</summary>
public sealed class HitArea(Vector2 size, Action? clicked = null) : Component
{
    /// <summary>The size in level units, centered on the object.</summary>
    public Vector2 Size { get; set; } = size;
    public Action? Clicked { get; set; } = clicked;

    /// <summary>Raised with <c>true</c> on press and with <c>false</c> on release.</summary>
    public event Action<bool>? Pressed;

    internal void Press(bool isDown) => Pressed?.Invoke(isDown);

    internal bool Contains(Vector3 world, Camera camera, out float depth)
    {
        var pose = Object.WorldPose();
        depth = pose.Position.Z;
        world -= new Vector3(camera.Rise(depth), 0);
        var inside = new Pose(world with { Z = depth }, Quaternion.Identity, Vector3.One).Within(pose).Position;
        return MathF.Abs(inside.X) <= Size.X / 2 && MathF.Abs(inside.Y) <= Size.Y / 2;
    }
}

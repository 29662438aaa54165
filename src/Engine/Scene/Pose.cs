using System.Numerics;

namespace Engine;

/// <summary>A position, rotation and scale.</summary>
public readonly record struct Pose(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static readonly Pose Identity = new(Vector3.Zero, Quaternion.Identity, Vector3.One);

    /// <summary>The counter-clockwise rotation in the XY plane, in degrees.</summary>
    public float Angle => AngleOf(Rotation);

    /// <summary>Converts this pose from the space of <paramref name="parent"/> to the outer space.</summary>
    public Pose Under(in Pose parent) =>
        new(
            Vector3.Transform(Position * parent.Scale, parent.Rotation) + parent.Position,
            parent.Rotation * Rotation,
            parent.Scale * Scale
        );

    /// <summary>The inverse of <see cref="Under"/>.</summary>
    public Pose Within(in Pose parent)
    {
        var back = Quaternion.Conjugate(parent.Rotation);
        return new(
            Vector3.Transform(Position - parent.Position, back) / parent.Scale,
            back * Rotation,
            Scale / parent.Scale
        );
    }

    internal static float AngleOf(Quaternion q) =>
        MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.Y * q.Y + q.Z * q.Z)) * 180 / MathF.PI;
}

/// <summary>
/// Reads and sets where objects are. The position of an interface element is its center, and its world space is the
/// view in design units. Elements inside an inactive parent have not been laid out.
/// </summary>
public static class PoseExtensions
{
    public static Pose LocalPose(this SceneObject o) => new(o.LocalPosition(), o.Rotation, o.Scale);

    public static Vector3 LocalPosition(this SceneObject o) =>
        o.Element is { } element ? new(element.LocalCenter, o.Position.Z) : o.Position;

    public static void SetLocalPosition(this SceneObject o, Vector3 position) =>
        o.Position = o.Element == null ? position : position - o.LocalPosition() + o.Position;

    public static void SetLocalPose(this SceneObject o, in Pose pose)
    {
        o.Rotation = pose.Rotation;
        o.Scale = pose.Scale;
        o.SetLocalPosition(pose.Position);
    }

    public static Pose WorldPose(this SceneObject o)
    {
        var pose = o.LocalPose();
        for (var parent = o.Parent; parent != null; parent = parent.Parent)
            pose = pose.Under(parent.LocalSpace());
        return pose;
    }

    public static void SetWorldPose(this SceneObject o, in Pose pose) =>
        o.SetLocalPose(pose.Within(o.Parent.WorldSpace()));

    public static Vector3 WorldPosition(this SceneObject o) => o.WorldPose().Position;

    /// <summary>Moves the object. Does nothing while a parent is scaled to zero.</summary>
    public static void SetWorldPosition(this SceneObject o, Vector3 position)
    {
        var local = (Pose.Identity with { Position = position }).Within(o.Parent.WorldSpace()).Position;
        if (float.IsFinite(local.X) && float.IsFinite(local.Y))
            o.SetLocalPosition(float.IsFinite(local.Z) ? local : local with { Z = o.Position.Z });
    }

    /// <summary>Returns the space in which the children of an object are placed.</summary>
    static Pose WorldSpace(this SceneObject? o)
    {
        if (o == null)
            return Pose.Identity;
        var pose = o.WorldPose();
        return o.Element is { } element ? pose.Magnified(element.Zoom) : pose;
    }

    static Pose LocalSpace(this SceneObject o) =>
        o.Element is { } element ? o.LocalPose().Magnified(element.Zoom) : o.LocalPose();

    static Pose Magnified(this in Pose pose, float zoom) =>
        pose with
        {
            Scale = pose.Scale * new Vector3(zoom, zoom, 1),
        };
}

using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>A window onto the parts below a scene object, looking straight along the depth: what is nearer is drawn later.</summary>
public sealed class WorldView(SceneObject world) : Element, IDrawn
{
    readonly List<ulong> _order = [];
    readonly List<Shown> _shown = [];

    /// <summary>The point of the world in the middle of the view.</summary>
    public Vector2 Center { get; set; }

    /// <summary>Units of the design for each unit of the world.</summary>
    public float Zoom { get; set; } = 100;

    readonly record struct Shown(WorldPart Part, Matrix3x2 Place);

    /// <summary>Shows a part of the world whole, as large as it fits.</summary>
    public void Fit(Vector2 min, Vector2 max)
    {
        Center = (min + max) / 2;
        var room = Size / Vector2.Max(max - min, new(0.01f));
        Zoom = Math.Min(room.X, room.Y);
    }

    /// <summary>Where a point of the world lies in the whole view.</summary>
    public Vector2 WorldToView(Vector3 point) => Vector2.Transform((new Vector2(point.X, point.Y) - Center) * Zoom + Size / 2, ToView);

    public Vector2 ViewToWorld(Vector2 point)
    {
        Matrix3x2.Invert(ToView, out var inside);
        return (Vector2.Transform(point, inside) - Size / 2) / Zoom + Center;
    }

    public void Draw(Painter painter)
    {
        _order.Clear();
        _shown.Clear();
        Collect(world, Pose.Identity);
        CollectionsMarshal.AsSpan(_order).Sort(CollectionsMarshal.AsSpan(_shown));

        var (at, alpha) = (painter.At, painter.Alpha);
        var camera = Matrix3x2.CreateTranslation(-Center) * Matrix3x2.CreateScale(Zoom, -Zoom) * Matrix3x2.CreateTranslation(Size / 2) * at;
        foreach (ref readonly var shown in CollectionsMarshal.AsSpan(_shown))
        {
            painter.At = Matrix3x2.CreateTranslation(-shown.Part.Size / 2) * shown.Place * camera;
            painter.Alpha = alpha * shown.Part.Alpha;
            shown.Part.Draw(painter);
        }
        (painter.At, painter.Alpha) = (at, alpha);
    }

    void Collect(SceneObject o, in Pose parent)
    {
        if (!o.IsActiveSelf) return;
        var pose = o.LocalPose().Under(parent);
        var components = o.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is WorldPart { Alpha: > 0 } part) Add(part, pose);

        var children = o.Children;
        for (var i = 0; i < children.Count; i++) Collect(children[i], pose);
    }

    void Add(WorldPart part, in Pose pose)
    {
        var origin = Vector3.Transform(part.Offset * pose.Scale, pose.Rotation) + pose.Position;
        var (right, up) = (Flat(Vector3.UnitX, pose) * part.Unit * part.Scale, Flat(Vector3.UnitY, pose) * part.Unit * part.Scale);
        var turn = part.Angle == 0 ? Matrix3x2.Identity : Matrix3x2.CreateRotation(-part.Angle * MathF.PI / 180);

        // Parts are drawn with y downwards.
        _order.Add((ulong)NearLast(origin.Z) << 32 | (uint)_shown.Count);
        _shown.Add(new(part, turn * new Matrix3x2(right.X, right.Y, -up.X, -up.Y, origin.X, origin.Y)));
    }

    static Vector2 Flat(Vector3 axis, in Pose pose)
    {
        var turned = Vector3.Transform(axis * pose.Scale, pose.Rotation);
        return new(turned.X, turned.Y);
    }

    /// <summary>A number that grows as z gets smaller.</summary>
    static uint NearLast(float z)
    {
        var bits = BitConverter.SingleToUInt32Bits(-z);
        return bits >> 31 == 0 ? bits | 0x80000000 : ~bits;
    }
}

using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>An orthographic top-down camera, centered on its object.</summary>
public class Camera : Component
{
    /// <summary>The injection ID of the interface's camera.</summary>
    public const string UI = "CameraUI";

    /// <summary>The injection ID of the level's camera. Outside a level it resolves to the interface's.</summary>
    public const string Gameplay = "CameraGameplay";

    /// <summary>Half the height of the view, in level units.</summary>
    public float HalfHeight { get; set; } = 10;

    /// <summary>The width of the view divided by its height.</summary>
    public float Aspect { get; internal set; } = CanvasDesign.Portrait.Size.X / CanvasDesign.Portrait.Size.Y;

    /// <summary>Whether the scene's <see cref="Scene.SampleCount"/> applies to this camera.</summary>
    public bool AllowMSAA { get; internal set; }

    /// <summary>A shader through which the finished picture is drawn. Its input is named "picture".</summary>
    internal SKRuntimeEffect? PostEffect { get; set; }

    /// <summary>The element that shows what the camera sees.</summary>
    internal Element? Viewport { get; set; }

    /// <summary>The angle in degrees by which the camera leans back. It flattens the plane and raises what is near.</summary>
    public float Tilt { get; set; }

    internal Vector2 Squash => Tilt == 0 ? Vector2.One : new(1, MathF.Cos(float.DegreesToRadians(Tilt)));

    private protected virtual Vector2 Half => new(HalfHeight * Aspect, HalfHeight);

    /// <summary>Converts a world position to the viewport, from (0, 0) at the bottom left to (1, 1).</summary>
    public Vector2 ToViewport(Vector3 world) =>
        ((Flat(world - Object.WorldPosition()) + Rise(world.Z)) * Squash / Half + Vector2.One) / 2;

    public Vector3 ToWorld(Vector2 viewport, float z = 0) =>
        new(Flat(Object.WorldPosition()) + (viewport * 2 - Vector2.One) * Half / Squash - Rise(z), z);

    /// <summary>Returns how far the <see cref="Tilt"/> moves something at a depth from its place on the plane.</summary>
    public Vector2 Rise(float z) => Tilt == 0 ? default : new(0, -z * MathF.Tan(float.DegreesToRadians(Tilt)));

    /// <summary>Converts a world position to a point of the view, in design units.</summary>
    public Vector2 WorldToScreenPoint(Vector3 world)
    {
        var view = ArrangedViewport();
        return Vector2.Transform(ToViewport(world) * view.Size, view.ToView);
    }

    /// <summary>Converts a point of the view, in design units, to a world position at the given depth.</summary>
    public Vector3 ScreenToWorldPoint(Vector2 point, float z = 0)
    {
        var view = ArrangedViewport();
        return Matrix3x2.Invert(view.ToView, out var inside) && view.Size is { X: > 0, Y: > 0 }
            ? ToWorld(Vector2.Transform(point, inside) / view.Size, z)
            : ToWorld(new(0.5f), z);
    }

    Element ArrangedViewport()
    {
        var view = Viewport ?? throw new InvalidOperationException("No element shows this camera's view");
        view.Object.Scene?.Loop.UpdateLayout();
        return view;
    }

    static Vector2 Flat(Vector3 v) => new(v.X, v.Y);
}

/// <summary>A component whose descendants are seen through one camera.</summary>
public interface ICameraSpace
{
    Camera Camera { get; }
}

/// <summary>The interface's camera. Its world space is the view, so it converts screen points to themselves.</summary>
sealed class CameraUI : Camera
{
    private protected override Vector2 Half => Viewport!.Size / 2;
}

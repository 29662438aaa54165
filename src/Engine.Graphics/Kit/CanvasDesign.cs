using System.Numerics;

namespace Engine.Graphics;

/// <summary>How a canvas maps design units to a window.</summary>
/// <param name="Size">The area that is always visible. It is scaled to fit the window.</param>
/// <param name="MaxSize">How far the view grows to fill a window of another shape. Margins take the rest.</param>
public readonly record struct CanvasDesign(Vector2 Size, Vector2 MaxSize)
{
    /// <summary>The default: a column of 1080 × 1920 units.</summary>
    public static readonly CanvasDesign Portrait = Fixed(new(1080, 1920));

    /// <summary>A view of the same size in every window.</summary>
    public static CanvasDesign Fixed(Vector2 size) => new(size, size);

    /// <summary>A view that fills every window and is at least <paramref name="size"/>.</summary>
    public static CanvasDesign Filling(Vector2 size) => new(size, Vector2.PositiveInfinity);

    /// <summary>Returns the pixels per design unit. Rounds up if the margins would be under a pixel.</summary>
    public float ScaleIn(Vector2 window)
    {
        var scale = window / Size;
        var isSameShape = Size == MaxSize && MathF.Abs(scale.X - scale.Y) * Size.Y < 2;
        return isSameShape ? Math.Max(scale.X, scale.Y) : Math.Min(scale.X, scale.Y);
    }

    /// <summary>Returns the size of the view in design units.</summary>
    public Vector2 ViewSizeIn(Vector2 window) => Vector2.Clamp(window / ScaleIn(window), Size, MaxSize);
}

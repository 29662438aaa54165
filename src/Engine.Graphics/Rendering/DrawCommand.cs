using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>A picture, a flat rectangle, a flat ring or a Skia recording, placed in the window.</summary>
struct DrawCommand
{
    /// <summary>Maps the unit square, which the command fills, to pixels.</summary>
    public Matrix3x2 Transform;

    /// <summary>The color of a flat shape, or the tint of a picture. Not premultiplied.</summary>
    public SKColor Color;

    /// <summary>The page that holds the picture, or <c>null</c> for a flat shape.</summary>
    public AtlasPage? Page;

    /// <summary>The picture's texels on its page.</summary>
    public SKRect Source;

    /// <summary>The width of a ring as a fraction of its diameter, or 0 for a rectangle.</summary>
    public float RingWidth;

    /// <summary>Any other drawing, in pixels. <see cref="Transform"/> then only gives its bounds.</summary>
    public SKPicture? Recording;

    /// <summary>Whether no part of the picture or shape itself is transparent.</summary>
    public bool IsOpaque;

    /// <summary>Set by the display list, like the bounds.</summary>
    public ClipRegion Clip;

    /// <summary>The pixels that it can touch, inside the clip.</summary>
    public SKRectI Bounds;

    /// <summary>The pixels behind which nothing is visible.</summary>
    public SKRectI Cover;

    /// <summary>A hash of everything that affects its appearance. A recording supplies the initial value.</summary>
    public ulong Hash;

    public readonly bool IsAxisAligned => Transform is { M12: 0, M21: 0 };
}

/// <summary>A clip in pixels.</summary>
/// <param name="Shape">An outline that narrows the rectangle further.</param>
readonly record struct ClipRegion(SKRectI Box, SKPath? Shape, ulong Hash)
{
    /// <summary>Returns whether the area, which lies in the rectangle, is not cut by the outline.</summary>
    public bool Covers(SKRectI area) =>
        Shape == null
        || Shape.IsConvex
            && Shape.Contains(area.Left, area.Top)
            && Shape.Contains(area.Right, area.Top)
            && Shape.Contains(area.Left, area.Bottom)
            && Shape.Contains(area.Right, area.Bottom);

    public void ApplyTo(SKCanvas canvas)
    {
        canvas.ClipRect(Box);
        if (Shape != null)
            canvas.ClipPath(Shape, antialias: true);
    }
}

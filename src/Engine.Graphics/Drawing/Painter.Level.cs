using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Draws lines, meshes, masks and camera effects.</summary>
public sealed partial class Painter
{
    SKSurface? _offscreen;
    (SKSizeI Size, int Samples, GRRecordingContext? Gpu) _offscreenFormat;
    SKCanvas? _window;
    ulong _offscreenFrames;

    /// <summary>The size of a recipe unit in the units of the level that is being drawn.</summary>
    public float LevelUnit { get; internal set; } = 1;

    /// <summary>The transform from the world space of the level that is being drawn to view space.</summary>
    internal Matrix3x2 LevelToView { get; set; }

    /// <summary>The masks of the level that is being drawn.</summary>
    internal List<SpriteMask> Masks { get; } = [];

    /// <summary>Returns the value of <see cref="At"/> for drawing in a level object's own units, with y up.</summary>
    public Matrix3x2 LevelSpaceOf(SceneObject o)
    {
        var pose = o.WorldPose();
        var right = Vector3.Transform(new(pose.Scale.X, 0, 0), pose.Rotation);
        var up = Vector3.Transform(new(0, pose.Scale.Y, 0), pose.Rotation);
        return new Matrix3x2(right.X, right.Y, up.X, up.Y, pose.Position.X, pose.Position.Y) * LevelToView;
    }

    /// <summary>Draws a line through points, with round ends and corners.</summary>
    public void Line(ReadOnlySpan<Vector2> points, float width, Color color)
    {
        if (points.Length < 2)
            return;
        var (corner, size) = Enclose(points, width / 2);
        Report(corner, size, color, Hash(points, DirtyTiles.Hash(0, new(width))));
        using var builder = new SKPathBuilder();
        builder.MoveTo(points[0].X, points[0].Y);
        foreach (var point in points[1..])
            builder.LineTo(point.X, point.Y);
        using var path = builder.Detach();
        var canvas = BeginPlain(color, SKPaintStyle.Stroke);
        _plain.StrokeWidth = width;
        _plain.StrokeCap = SKStrokeCap.Round;
        _plain.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(path, _plain);
        canvas.Restore();
    }

    /// <summary>Draws triangles that are textured with a sprite.</summary>
    /// <param name="uv">Each vertex's place in the sprite, from (0, 0) at its top left to (1, 1).</param>
    public void Mesh(
        Sprite sprite,
        Vector2[] vertices,
        Vector2[] uv,
        ushort[] indices,
        Color tint,
        SpriteMaskInteraction masking = SpriteMaskInteraction.None
    )
    {
        var (corner, size) = Enclose(vertices, 0);
        var patch = Baked(sprite.Untrimmed, size.X * new Vector2(At.M11, At.M12).Length() / Zoom / sprite.Size.X);
        var source = patch.Source;
        var hash = DirtyTiles.Hash(patch.Page.Number, new(source.Left, source.Top, source.Right, (float)masking));
        Report(corner, size, tint, Hash(uv, Hash(vertices, hash)));

        var texels = Array.ConvertAll(uv, at => new SKPoint(
            source.Left + at.X * source.Width,
            source.Top + at.Y * source.Height
        ));
        var colors = new SKColor[vertices.Length];
        Array.Fill(colors, tint.Fade(Alpha).ToSkia());
        using var mesh = SKVertices.CreateCopy(
            SKVertexMode.Triangles,
            MemoryMarshal.Cast<Vector2, SKPoint>(vertices).ToArray(),
            texels,
            colors,
            indices
        );
        using var paint = new SKPaint { Shader = patch.Page.Shader };

        _batch.Flush();
        var pixels = ToPixels(Bounds(corner, size));
        var area = new SKRect(pixels.X, pixels.Y, pixels.Z, pixels.W);
        if (masking != SpriteMaskInteraction.None)
            _canvas.SaveLayer(area, null);
        _canvas.Save();
        _canvas.SetMatrix(ToSkia(At * _view));
        _canvas.DrawVertices(mesh, SKBlendMode.Modulate, paint);
        _canvas.Restore();
        if (masking == SpriteMaskInteraction.None)
            return;
        ApplyMasks(area, masking == SpriteMaskInteraction.VisibleInsideMask ? SKBlendMode.DstIn : SKBlendMode.DstOut);
        _canvas.Restore();
    }

    /// <summary>Redirects drawing to an offscreen picture if a camera needs one. Returns whether it did.</summary>
    internal bool BeginOffscreen(int samples, bool hasEffect)
    {
        var gpu = _canvas.Context;
        if (gpu == null)
            samples = 0;
        if (samples == 0 && !hasEffect)
            return false;
        var clip = _canvas.DeviceClipBounds;
        var format = (Size: new SKSizeI(clip.Right, clip.Bottom), samples, gpu);
        if (_offscreen == null || _offscreenFormat != format)
        {
            _offscreen?.Dispose();
            _offscreenFormat = format;
            var info = new SKImageInfo(format.Size.Width, format.Size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            _offscreen =
                gpu == null
                    ? SKSurface.Create(info.WithColorType(SKImageInfo.PlatformColorType))
                    : SKSurface.Create(
                        gpu,
                        false,
                        info,
                        Math.Min(samples, gpu.GetMaxSurfaceSampleCount(info.ColorType))
                    );
        }
        if (_offscreen == null)
            return false;
        _window = _canvas;
        Redirect(_offscreen.Canvas);
        _canvas.Clear();
        return true;
    }

    /// <summary>Draws the offscreen picture into the window, through an effect if there is one.</summary>
    internal void EndOffscreen(SKRuntimeEffect? effect)
    {
        Redirect(_window!);
        using var image = _offscreen!.Snapshot();
        using var picture = image.ToShader(
            SKShaderTileMode.Clamp,
            SKShaderTileMode.Clamp,
            new SKSamplingOptions(SKFilterMode.Linear)
        );
        using var filtered = effect?.ToShader(new(effect), new(effect) { ["picture"] = picture });
        using var paint = new SKPaint { Shader = filtered ?? picture };
        _canvas.DrawRect(0, 0, image.Width, image.Height, paint);

        // An effect reads neighboring pixels, so the tiles of a change are not enough.
        _changes?.Add(new(0, 0, image.Width, image.Height), ++_offscreenFrames);
    }

    void Redirect(SKCanvas canvas)
    {
        _batch.Flush();
        _canvas = canvas;
        _batch.Begin(canvas, canvas.Context != null);
    }

    void ApplyMasks(SKRect area, SKBlendMode mode)
    {
        var (at, alpha) = (At, Alpha);
        using var blend = new SKPaint { BlendMode = mode };
        _canvas.SaveLayer(area, blend);
        Alpha = 1;
        foreach (var mask in Masks)
            mask.Draw(this);
        _batch.Flush();
        _canvas.Restore();
        (At, Alpha) = (at, alpha);
    }

    static (Vector2 Corner, Vector2 Size) Enclose(ReadOnlySpan<Vector2> points, float margin)
    {
        var (min, max) = (points[0], points[0]);
        foreach (var point in points)
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        return (min - new Vector2(margin), max - min + new Vector2(2 * margin));
    }

    static ulong Hash(ReadOnlySpan<Vector2> points, ulong hash)
    {
        foreach (var point in points)
            hash = DirtyTiles.Hash(hash, new(point, 0, 0));
        return hash;
    }
}

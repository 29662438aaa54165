using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Draws lines, meshes, masks and camera effects.</summary>
public sealed partial class Painter
{
    readonly SKPictureRecorder _recorder = new();
    readonly SkiaRenderer _groupRenderer = new();
    SKSurface? _offscreen;
    (SKSizeI Size, int Samples, GRRecordingContext? Gpu) _offscreenFormat;
    int _offscreenStart;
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
        using var builder = new SKPathBuilder();
        builder.MoveTo(points[0].X, points[0].Y);
        foreach (var point in points[1..])
            builder.LineTo(point.X, point.Y);
        using var path = builder.Detach();
        using var paint = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            Color = color.Fade(Alpha).ToSkia(),
            StrokeWidth = width,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
        var canvas = BeginRecording();
        canvas.SetMatrix((At * _view).ToSkia());
        canvas.DrawPath(path, paint);
        EndRecording(corner, size, color, DisplayList.Combine(BitConverter.SingleToUInt32Bits(width), points));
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
        if (!patch.IsBaked)
            return;
        var source = patch.Source;
        var hash = DisplayList.Combine(
            patch.Page.Number,
            new Vector4(source.Left, source.Top, source.Right, (float)masking)
        );
        hash = DisplayList.Combine(DisplayList.Combine(hash, vertices), uv);
        var masks = masking == SpriteMaskInteraction.None ? null : RecordMasks();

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

        var pixels = ToPixels(Bounds(corner, size));
        var area = new SKRect(pixels.X, pixels.Y, pixels.Z, pixels.W);
        var canvas = BeginRecording();
        if (masks != null)
            canvas.SaveLayer(area, null);
        canvas.Save();
        canvas.SetMatrix((At * _view).ToSkia());
        canvas.DrawVertices(mesh, SKBlendMode.Modulate, paint);
        canvas.Restore();
        if (masks != null)
        {
            var mode = masking == SpriteMaskInteraction.VisibleInsideMask ? SKBlendMode.DstIn : SKBlendMode.DstOut;
            using var blend = new SKPaint { BlendMode = mode };
            canvas.SaveLayer(area, blend);
            _groupRenderer.Render(masks, canvas);
            canvas.Restore();
            canvas.Restore();
            hash = masks.Aggregate(hash, static (sum, mask) => DisplayList.Combine(sum, mask.Hash));
        }
        EndRecording(corner, size, tint, hash);
    }

    /// <summary>Redirects drawing to an offscreen picture if a camera needs one. Returns whether it did.</summary>
    internal bool BeginOffscreen(int samples, bool hasEffect)
    {
        var gpu = _gpu;
        if (gpu == null)
            samples = 0;
        if (samples == 0 && !hasEffect)
            return false;
        var format = (Size: new SKSizeI((int)_window.X, (int)_window.Y), samples, gpu);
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
        _offscreenStart = _list.Commands.Length;
        return _offscreen != null;
    }

    /// <summary>Draws the offscreen picture into the window, through an effect if there is one.</summary>
    internal void EndOffscreen(SKRuntimeEffect? effect)
    {
        _offscreen!.Canvas.Clear();
        _groupRenderer.Render(_list.TakeFrom(_offscreenStart), _offscreen.Canvas);
        using var image = _offscreen.Snapshot();
        using var picture = image.ToShader(
            SKShaderTileMode.Clamp,
            SKShaderTileMode.Clamp,
            new SKSamplingOptions(SKFilterMode.Linear)
        );
        using var filtered = effect?.ToShader(new(effect), new(effect) { ["picture"] = picture });
        using var paint = new SKPaint { Shader = filtered ?? picture };
        BeginRecording().DrawRect(0, 0, image.Width, image.Height, paint);

        // An effect reads neighboring pixels, so the whole picture counts as changed in every frame.
        var command = new DrawCommand
        {
            Transform = Matrix3x2.CreateScale(_window),
            Color = SKColors.White,
            Recording = _recorder.EndRecording(),
            Hash = ++_offscreenFrames,
        };
        _list.Add(ref command);
    }

    /// <summary>Returns a canvas, in pixels, for drawing that the display list has no command for.</summary>
    SKCanvas BeginRecording() => _recorder.BeginRecording(SKRect.Create(_window.X, _window.Y));

    /// <param name="hash">A hash of everything that affects the appearance, except the box and the color.</param>
    void EndRecording(Vector2 corner, Vector2 size, Color color, ulong hash)
    {
        var command = CreateCommand(corner, size, color);
        command.Recording = _recorder.EndRecording();
        command.Hash = hash;
        _list.Add(ref command);
    }

    DrawCommand[] RecordMasks()
    {
        var start = _list.Commands.Length;
        var at = At;
        var alpha = Alpha;
        Alpha = 1;
        foreach (var mask in Masks)
            mask.Draw(this);
        At = at;
        Alpha = alpha;
        return _list.TakeFrom(start);
    }

    static (Vector2 Corner, Vector2 Size) Enclose(ReadOnlySpan<Vector2> points, float margin)
    {
        var (min, max) = (points[0], points[0]);
        foreach (var point in points)
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        return (min - new Vector2(margin), max - min + new Vector2(2 * margin));
    }
}

using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Draws one frame. Coordinates are transformed by <see cref="At"/>; y points down.</summary>
public sealed partial class Painter : IDisposable
{
    /// <summary>Sprites are baked at these scales only, so that resizing the window rarely rebakes them.</summary>
    static readonly float[] BakedScales = [0.25f, 0.375f, 0.5f, 0.75f, 1, 1.5f, 2, 3];

    /// <summary>The text atlas is cleared when it exceeds this size, because most texts are short-lived.</summary>
    const int MaxTextPages = 2;

    /// <summary>What the interface may keep across game states: two pages, or one large page at high scales.</summary>
    const long SpriteBudget = 32 << 20;

    readonly Atlas _sprites = new();
    readonly Atlas _level = new();
    readonly Atlas _texts = new();
    readonly QuadBatch _batch = new();
    readonly SKPaint _plain = new() { IsAntialias = true };
    readonly Dictionary<(char Digit, TextStyle Style, Ink Ink, string Language), Text> _digits = [];
    readonly Stack<Vector4> _clips = new();
    SKCanvas _canvas = null!;
    DirtyTiles? _changes;
    Matrix3x2 _view;
    float _scale;

    /// <summary>The transform from local space to view space. In both, y points down.</summary>
    public Matrix3x2 At { get; set; }

    /// <summary>The opacity applied to everything drawn.</summary>
    public float Alpha { get; set; }

    internal long AtlasBytes => _sprites.Bytes + _level.Bytes + _texts.Bytes;

    public Theme Theme { get; private set; } = Theme.Light;

    /// <summary>
    /// The size of a recipe unit in view space. It differs from 1 only in a level, whose sprites have their own atlas
    /// so that they are drawn in one batch.
    /// </summary>
    public float Zoom { get; set; }

    /// <summary>The mood of the backdrop, which is repeated in the margins of a wide window.</summary>
    internal Mood Ground { get; set; }
    internal Color Veil { get; private set; }

    /// <summary>The left, top, right and bottom edges of the clip, in view space.</summary>
    Vector4 ClipBounds { get; set; }

    /// <param name="view">The transform from design units to pixels.</param>
    /// <param name="changes">Records what is drawn where.</param>
    internal void Begin(SKCanvas canvas, in Matrix3x2 view, Theme theme, DirtyTiles? changes = null)
    {
        _canvas = canvas;
        _changes = changes;
        _canvas.RestoreToCount(1); // A component that threw may have left its clip behind.
        _clips.Clear();
        _view = view;
        _scale = view.M11;
        if (Theme != theme)
            TrimAtlases();
        Theme = theme;
        At = Matrix3x2.Identity;
        Alpha = Zoom = 1;
        (Ground, Veil) = (Mood.Normal, default);
        ClipBounds = new(
            float.NegativeInfinity,
            float.NegativeInfinity,
            float.PositiveInfinity,
            float.PositiveInfinity
        );
        _changes?.Begin();
        _changes?.Clip(ClipBounds);

        var gpu = canvas.Context;
        _batch.Begin(canvas, gpu != null);
        _sprites.Configure(ScaleFor(_scale), gpu);
        _level.Configure(ScaleFor(_scale), gpu);
        _texts.Configure(_scale, gpu);
    }

    public void End() => _batch.Flush();

    public void Draw(Sprite sprite, Vector2 corner, Vector2 size, Color? tint = null)
    {
        var stretch = size / sprite.Size;
        ref readonly var patch = ref Baked(sprite, stretch.X);
        Add(
            patch,
            patch.Source,
            corner + new Vector2(patch.Box.Left, patch.Box.Top) * stretch,
            new Vector2(patch.Box.Width, patch.Box.Height) * stretch,
            tint ?? Color.White
        );
    }

    /// <summary>Draws a nine-sliced sprite. The corners shrink if the size is too small for them.</summary>
    public void DrawNineSlice(Sprite sprite, Vector2 size, Color? tint = null)
    {
        ref readonly var patch = ref Baked(sprite, 1);
        var (source, bleed, color) = (patch.Source, patch.Bleed, tint ?? Color.White);
        var shrink = Math.Min(1, Math.Min(size.X, size.Y) / (2 * patch.Inset));
        var corner = patch.Inset * shrink;
        var texels = (patch.Inset + bleed) * patch.Scale;
        ReadOnlySpan<float> x = [-bleed * shrink, corner, size.X - corner, size.X + bleed * shrink];
        ReadOnlySpan<float> y = [-bleed * shrink, corner, size.Y - corner, size.Y + bleed * shrink];
        ReadOnlySpan<float> u = [source.Left, source.Left + texels, source.Right - texels, source.Right];
        ReadOnlySpan<float> v = [source.Top, source.Top + texels, source.Bottom - texels, source.Bottom];
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
            if (x[column + 1] > x[column] && y[row + 1] > y[row])
                Add(
                    patch,
                    new(u[column], v[row], u[column + 1], v[row + 1]),
                    new(x[column], y[row]),
                    new(x[column + 1] - x[column], y[row + 1] - y[row]),
                    color
                );
    }

    /// <summary>Fills a rectangle with a flat color.</summary>
    public void Fill(Vector2 corner, Vector2 size, Color color)
    {
        Report(corner, size, color, 0);
        var canvas = BeginPlain(color, SKPaintStyle.Fill);
        canvas.DrawRect(corner.X, corner.Y, size.X, size.Y, _plain);
        canvas.Restore();
    }

    /// <summary>Reports a full-screen overlay, so that the window's margins are darkened too.</summary>
    public void Darken(Color veil)
    {
        veil = veil.Fade(Alpha);
        if (veil.A > Veil.A)
            Veil = veil;
    }

    /// <summary>Draws a flat ring.</summary>
    public void Ring(Vector2 centre, float inner, float width, Color color)
    {
        var outer = new Vector2(inner + width);
        Report(centre - outer, 2 * outer, color, DirtyTiles.Hash(0, new(inner)));
        var canvas = BeginPlain(color, SKPaintStyle.Stroke);
        _plain.StrokeWidth = width;
        canvas.DrawCircle(centre.X, centre.Y, inner + width / 2, _plain);
        canvas.Restore();
    }

    /// <summary>Draws a number centered in a box, with equally wide digits so that it does not jitter.</summary>
    public void Digits(
        ReadOnlySpan<char> number,
        TextStyle style,
        Ink ink,
        string language,
        Vector2 box,
        Color? tint = null
    )
    {
        // In a level, bake the digits at the size they appear in, instead of scaling them.
        var before = At;
        if (Zoom != 1)
        {
            style = style with { Size = Math.Max(1, MathF.Round(style.Size * Zoom)) };
            box *= Zoom;
            At = Matrix3x2.CreateScale(1 / Zoom) * At;
        }
        var wide = Digit('0', style, ink, language).Size.X;
        var length = 0f;
        foreach (var digit in number)
            length += char.IsDigit(digit) ? wide : Digit(digit, style, ink, language).Size.X;
        var shrink = Math.Min(1, box.X / Math.Max(1, length));
        var free = box - new Vector2(length, Digit('0', style, ink, language).Size.Y) * shrink;
        At = Matrix3x2.CreateScale(shrink) * Matrix3x2.CreateTranslation(free / 2) * At;
        var x = 0f;
        foreach (var digit in number)
        {
            var text = Digit(digit, style, ink, language);
            var width = char.IsDigit(digit) ? wide : text.Size.X;
            Text(text, ink, new(x + (width - text.Size.X) / 2, 0), tint);
            x += width;
        }
        At = before;
    }

    public void Text(Text text, Ink ink, Vector2 corner, Color? tint = null)
    {
        if (_texts.PageCount > MaxTextPages)
        {
            _batch.Flush();
            _texts.Clear();
        }
        ref readonly var patch = ref text.GetPatch(_texts, ink);
        var place = corner + new Vector2(patch.Box.Left, patch.Box.Top);

        // Snap unrotated, unscaled text to whole pixels to keep it sharp.
        var at = At * _view;
        if (at is { M12: 0, M21: 0 } && MathF.Abs(at.M11 - _scale) < 0.001f && MathF.Abs(at.M22 - _scale) < 0.001f)
        {
            var pixel = Vector2.Transform(place, at);
            place += (new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y)) - pixel) / _scale;
        }
        Add(patch, patch.Source, place, new(patch.Box.Width, patch.Box.Height), tint ?? Color.White);
    }

    /// <summary>Frees the sprites of earlier levels once they exceed one page.</summary>
    internal void BeginLevel()
    {
        if (_level.PageCount <= 1)
            return;
        _batch.Flush();
        _level.Clear();
    }

    /// <summary>Frees the atlases that exceed their budget. The level and the texts may keep one page each.</summary>
    internal void TrimAtlases()
    {
        _batch.Flush();
        _sprites.Trim(SpriteBudget);
        _level.Trim(0);
        _texts.Trim(0);
    }

    /// <summary>Clips drawing to a rectangle until <see cref="Unclip"/> is called.</summary>
    /// <param name="shape">An outline inside the rectangle that narrows the clip further.</param>
    public void Clip(Vector2 corner, Vector2 size, SKPath? shape = null)
    {
        _batch.Flush();
        _canvas.Save();
        _canvas.SetMatrix(ToSkia(At * _view));
        _canvas.ClipRect(SKRect.Create(corner.X, corner.Y, size.X, size.Y));
        if (shape != null)
            _canvas.ClipPath(shape, antialias: true);
        _canvas.ResetMatrix();
        _clips.Push(ClipBounds);
        var box = Bounds(corner, size);
        ClipBounds = new(
            Math.Max(ClipBounds.X, box.X),
            Math.Max(ClipBounds.Y, box.Y),
            Math.Min(ClipBounds.Z, box.Z),
            Math.Min(ClipBounds.W, box.W)
        );
        _changes?.Clip(ToPixels(ClipBounds));
    }

    public void Unclip()
    {
        _batch.Flush();
        _canvas.Restore();
        ClipBounds = _clips.Pop();
        _changes?.Clip(ToPixels(ClipBounds));
    }

    /// <summary>Returns whether a box, extended by <paramref name="around"/>, intersects the clip.</summary>
    public bool IsVisible(Vector2 size, float around)
    {
        var box = Bounds(new(-around), size + new Vector2(2 * around));
        return box.Z > ClipBounds.X && box.X < ClipBounds.Z && box.W > ClipBounds.Y && box.Y < ClipBounds.W;
    }

    public void Dispose()
    {
        _sprites.Dispose();
        _level.Dispose();
        _texts.Dispose();
        _offscreen?.Dispose();
    }

    SKCanvas BeginPlain(Color color, SKPaintStyle style)
    {
        _batch.Flush();
        _canvas.Save();
        _canvas.SetMatrix(ToSkia(At * _view));
        _plain.Color = color.Fade(Alpha).ToSkia();
        _plain.Style = style;
        return _canvas;
    }

    ref readonly Patch Baked(Sprite sprite, float size) =>
        ref sprite.GetPatch(Zoom == 1 ? _sprites : _level, Theme, ScaleFor(_scale * Zoom * size));

    static float ScaleFor(float wanted)
    {
        foreach (var scale in BakedScales)
            if (scale >= wanted - 0.01f)
                return scale;
        return BakedScales[^1];
    }

    void Add(in Patch patch, SKRect source, Vector2 corner, Vector2 size, Color tint)
    {
        if (_changes != null)
        {
            var isSolid = patch.Solid.Contains(source) && tint.A * Alpha >= 255 && At is { M12: 0, M21: 0 };
            Report(
                corner,
                size,
                tint,
                DirtyTiles.Hash(patch.Page.Number, new(source.Left, source.Top, source.Right, source.Bottom)),
                isSolid
            );
        }
        var at = At * _view;
        _batch.Add(
            patch.Page,
            source,
            Vector2.Transform(corner, at),
            Vector2.TransformNormal(size with { Y = 0 }, at),
            Vector2.TransformNormal(size with { X = 0 }, at),
            tint.Fade(Alpha).ToSkia()
        );
    }

    /// <param name="hash">A hash of everything that affects the appearance, except position and color.</param>
    void Report(Vector2 corner, Vector2 size, Color color, ulong hash, bool isSolid = false)
    {
        if (_changes == null)
            return;
        hash = DirtyTiles.Hash(hash, new(At.M11, At.M12, At.M21, At.M22));
        hash = DirtyTiles.Hash(hash, new(corner, size.X, size.Y));
        hash = DirtyTiles.Hash(hash ^ (uint)color.Fade(Alpha).ToSkia(), new(At.Translation, 0, 0));
        _changes.Add(ToPixels(Bounds(corner, size)), hash, isSolid);
    }

    Vector4 ToPixels(Vector4 edges) => edges * _scale + new Vector4(_view.M31, _view.M32, _view.M31, _view.M32);

    Text Digit(char digit, TextStyle style, Ink ink, string language)
    {
        var key = (digit, style, ink, language);
        return _digits.TryGetValue(key, out var known)
            ? known
            : _digits[key] = new Text(digit.ToString(), style, language);
    }

    Vector4 Bounds(Vector2 corner, Vector2 size)
    {
        var (a, b) = (Vector2.Transform(corner, At), Vector2.Transform(corner + size, At));
        var (c, d) = (
            Vector2.Transform(corner + size with { Y = 0 }, At),
            Vector2.Transform(corner + size with { X = 0 }, At)
        );
        var (min, max) = (
            Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)),
            Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d))
        );
        return new(min, max.X, max.Y);
    }

    static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}

using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Draws commands on a Skia canvas: whole frames on a GPU and for screenshots, rare commands in software.</summary>
sealed class SkiaRenderer : IDisposable
{
    const int MaxTints = 256;

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    static readonly SKRect Unit = new(0, 0, 1, 1);

    readonly SKPaint _flat = new() { IsAntialias = true };
    readonly SKPaint _picture = new();
    readonly Dictionary<SKColor, SKColorFilter> _tints = [];
    QuadBatch? _batch;

    public void Render(ReadOnlySpan<DrawCommand> commands, SKCanvas canvas)
    {
        var batch = canvas.Context == null ? null : _batch ??= new();
        var saved = canvas.Save();
        var clip = default(ClipRegion);
        foreach (ref readonly var command in commands)
        {
            if (command.Clip.Hash != clip.Hash)
            {
                batch?.Flush(canvas);
                clip = command.Clip;
                canvas.RestoreToCount(saved);
                canvas.Save();
                clip.ApplyTo(canvas);
            }
            if (batch != null && command.Page != null)
                batch.Add(command, canvas);
            else
            {
                batch?.Flush(canvas);
                Draw(command, canvas);
            }
        }
        batch?.Flush(canvas);
        canvas.RestoreToCount(saved);
    }

    /// <summary>Draws one command, ignoring its clip.</summary>
    public void Draw(in DrawCommand command, SKCanvas canvas)
    {
        if (command.Recording != null)
        {
            canvas.DrawPicture(command.Recording);
            return;
        }
        canvas.Save();
        canvas.Concat(command.Transform.ToSkia());
        if (command.Page is { } page)
        {
            _picture.Color = SKColors.White.WithAlpha(command.Color.Alpha);
            _picture.ColorFilter = TintFor(command.Color.WithAlpha(255));
            canvas.DrawImage(page.Image, command.Source, Unit, Smooth, _picture);
        }
        else
        {
            _flat.Color = command.Color;
            _flat.IsStroke = command.RingWidth > 0;
            _flat.StrokeWidth = command.RingWidth;
            if (command.RingWidth > 0)
                canvas.DrawCircle(0.5f, 0.5f, (1 - command.RingWidth) / 2, _flat);
            else
                canvas.DrawRect(Unit, _flat);
        }
        canvas.Restore();
    }

    public void Dispose()
    {
        _flat.Dispose();
        _picture.Dispose();
        ClearTints();
    }

    SKColorFilter? TintFor(SKColor color)
    {
        if (color == SKColors.White)
            return null;
        if (_tints.TryGetValue(color, out var known))
            return known;
        if (_tints.Count == MaxTints)
            ClearTints();
        return _tints[color] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }

    void ClearTints()
    {
        foreach (var filter in _tints.Values)
            filter.Dispose();
        _tints.Clear();
    }
}

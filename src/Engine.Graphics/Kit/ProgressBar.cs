using System.Numerics;

namespace Engine.Graphics;

/// <summary>A bar that shows progress from 0 to 1.</summary>
public sealed class ProgressBar : Element, IDrawn
{
    internal const float Height = 48;
    const float Inside = 5;

    static readonly Sprite Track = new(KitArt.BarTrack);

    readonly Sprite _fill;
    float _value;

    public ProgressBar(Tone? tone = null) => _fill = KitArt.BarFill(tone ?? Theme.Gold);

    /// <summary>The displayed progress. Setting it stops a running animation.</summary>
    public float Value
    {
        get => _value;
        set
        {
            Object.Scene?.Loop.Tweens.Kill(this);
            _value = Math.Clamp(value, 0, 1);
        }
    }

    /// <summary>Progress per second. If set, it replaces the fixed duration.</summary>
    public float Speed { get; init; }

    /// <summary>Animates to a new value, replacing any running animation.</summary>
    public Task RunTo(float value, float seconds = 0.5f, CancellationToken ct = default)
    {
        var from = _value;
        value = Math.Clamp(value, 0, 1);
        if (Speed > 0)
            seconds = Math.Abs(value - from) / Speed;
        return Object.Scene!.Loop.Play(
            seconds,
            t => _value = from + (value - from) * t,
            Speed > 0 ? Ease.Linear : Ease.OutCubic,
            ct,
            this
        );
    }

    public void Draw(Painter painter) =>
        Draw(painter, _fill, Size, Value, Object.FindInParents<Canvas>()!.IsRightToLeft);

    protected override Vector2 MeasureContent(float width) => new(width, Height);

    /// <summary>Draws a bar. The fill starts on the reading side and is at least as wide as it is high.</summary>
    internal static void Draw(Painter painter, Sprite fill, Vector2 size, float value, bool isMirrored)
    {
        painter.DrawNineSlice(Track, size);
        if (value <= 0)
            return;
        var room = size - new Vector2(2 * Inside);
        var width = room.Y + (room.X - room.Y) * value;
        var before = painter.At;
        painter.At = Matrix3x2.CreateTranslation(isMirrored ? size.X - Inside - width : Inside, Inside) * before;
        painter.DrawNineSlice(fill, room with { X = width });
        painter.At = before;
    }
}

using System.Globalization;
using System.Numerics;

namespace Engine.Graphics;

/// <summary>A number that may change every frame: its digits are baked one by one, and keep their places while it counts.</summary>
public sealed class NumberLabel(TextKind kind = TextKind.Value) : Element, IDrawn
{
    readonly TextStyle _style = TextStyle.Of(kind);
    long _value;

    /// <summary>Setting it ends a count.</summary>
    public long Value
    {
        get => _value;
        set
        {
            Object.Scene?.Loop.Tweens.Kill(this);
            _value = value;
        }
    }

    /// <summary>Before the digits, such as "+" or "x".</summary>
    public string Prefix { get; set; } = "";

    /// <summary>Counts up or down to a new value. The newest wish wins.</summary>
    public Task RunTo(long value, float seconds = 0.5f, CancellationToken ct = default)
    {
        var from = _value;
        return Object.Scene!.Loop.Play(
            seconds,
            t => _value = from + (long)Math.Round((value - from) * (double)t),
            Ease.OutCubic,
            ct,
            this
        );
    }

    public void Draw(Painter painter)
    {
        var canvas = Object.Above<Canvas>()!;
        Span<char> digits = stackalloc char[40];
        Prefix.CopyTo(digits);
        Value.TryFormat(digits[Prefix.Length..], out var length, "N0", canvas.Numbers);
        var ink = Object.Above<IGround>()!.InkOn(painter.Theme, false);
        painter.Digits(digits[..(Prefix.Length + length)], _style, ink, canvas.Language, Size);
    }

    protected override Vector2 MeasureContent(float width) => new(_style.Size * 3, _style.Size * 1.26f);
}

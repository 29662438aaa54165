using System.Globalization;
using System.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a number that can change every frame, using cached fixed-width digits.</summary>
public sealed class NumberLabel(TextKind kind = TextKind.Value) : Element, IDrawn
{
    readonly TextStyle _style = TextStyle.Of(kind);
    long _value;

    /// <summary>The displayed value. Setting it stops a running count.</summary>
    public long Value
    {
        get => _value;
        set
        {
            Object.Scene?.Loop.Tweens.Kill(this);
            _value = value;
        }
    }

    /// <summary>Text shown before the digits, such as "+" or "x".</summary>
    public string Prefix { get; set; } = "";

    /// <summary>Whether thousands are separated as in the player's language.</summary>
    public bool UseGroups { get; set; } = true;

    /// <summary>Counts to a new value, replacing any running count.</summary>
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
        var canvas = Object.FindInParents<Canvas>()!;
        Span<char> digits = stackalloc char[40];
        Prefix.CopyTo(digits);
        Value.TryFormat(digits[Prefix.Length..], out var length, UseGroups ? "N0" : "D", canvas.Numbers);
        var ink = Object.FindInParents<IGround>()!.InkOn(painter.Theme, false);
        painter.Digits(digits[..(Prefix.Length + length)], _style, ink, canvas.Language, Size);
    }

    protected override Vector2 MeasureContent(float width) => new(_style.Size * 3, _style.Size * 1.26f);
}

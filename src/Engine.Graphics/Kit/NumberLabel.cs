using System.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a number that can change every frame, using cached fixed-width digits.</summary>
public sealed class NumberLabel(TextKind kind = TextKind.Value) : Element, IDrawn
{
    readonly TextStyle _style = TextStyle.Of(kind);

    public long Value { get; set; }

    /// <summary>Text shown before the digits, such as "+" or "x".</summary>
    public string Prefix { get; set; } = "";

    /// <summary>Whether thousands are separated as in the player's language.</summary>
    public bool UseGroups { get; set; } = true;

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

using System.Globalization;

namespace Engine;

/// <summary>An RGBA color with 8 bits per channel, independent of any drawing library.</summary>
public readonly record struct Color(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Color White = new(255, 255, 255);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(255, 255, 255, 0);

    /// <summary>Parses "RGB", "RGBA", "RRGGBB" or "RRGGBBAA", with or without a leading "#".</summary>
    public static bool TryParse(string? text, out Color color)
    {
        var digits = text.AsSpan().Trim().TrimStart('#');
        if (digits.Length is 3 or 4)
            digits = string.Concat(digits.ToString().Select(static digit => new string(digit, 2)));
        color = default;
        if (
            digits.Length is not (6 or 8)
            || !uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits)
        )
            return false;
        if (digits.Length == 6)
            bits = bits << 8 | 0xFF;
        color = new((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is not a color");

    public static Color Lerp(Color from, Color to, float t) =>
        new(Mix(from.R, to.R, t), Mix(from.G, to.G, t), Mix(from.B, to.B, t), Mix(from.A, to.A, t));

    public Color Fade(float opacity) => this with { A = (byte)(A * Math.Clamp(opacity, 0, 1)) };

    public override string ToString() => A == 255 ? $"{R:X2}{G:X2}{B:X2}" : $"{R:X2}{G:X2}{B:X2}{A:X2}";

    static byte Mix(byte from, byte to, float t) => (byte)Math.Clamp(MathF.Round(from + (to - from) * t), 0, 255);
}

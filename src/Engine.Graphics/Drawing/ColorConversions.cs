using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Converts between the engine's colors and Skia's.</summary>
public static class ColorConversions
{
    public static SKColor ToSkia(this Color color) => new(color.R, color.G, color.B, color.A);

    public static Color ToColor(this SKColor color) => new(color.Red, color.Green, color.Blue, color.Alpha);
}

using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Converts between the engine's colors and Skia's.</summary>
public static class Colours
{
    public static SKColor ToSkia(this Colour colour) => new(colour.R, colour.G, colour.B, colour.A);

    public static Colour ToColour(this SKColor colour) => new(colour.Red, colour.Green, colour.Blue, colour.Alpha);
}

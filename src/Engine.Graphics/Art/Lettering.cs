using SkiaSharp;

namespace Engine.Graphics;

/// <summary>The typeface and outline of large letters in pictures.</summary>
public static class Lettering
{
    /// <summary>The game's extra bold typeface.</summary>
    public static SKTypeface Heavy => Fonts.Heavy;

    /// <summary>The outline color of large letters and of the logo.</summary>
    public static readonly SKColor RimColor = new(0x35, 0x1F, 0x8E);
}

using Engine.Graphics;
using SkiaSharp;

namespace Kernel.Art;

/// <summary>A block color, with the emblem that identifies it for color-blind players.</summary>
public sealed record BlockColorPalette(string Name, Tone Tone, Func<SKPoint, float, SKPath> Emblem)
{
    static readonly SKColor LightShade = new(0x9A, 0x9C, 0xB8);
    static readonly SKColor DarkShade = new(0x6C, 0x6C, 0x88);

    public static readonly BlockColorPalette Cherry = new("Cherry", Tone.Of(0xD4212F), Emblems.Heart);
    public static readonly BlockColorPalette Lemon = new("Lemon", Tone.Of(0xFFDA1A), Emblems.Star);
    public static readonly BlockColorPalette Royal = new("Royal", Tone.Of(0x3A48EC), Emblems.Gem);
    public static readonly BlockColorPalette Sky = new("Sky", Tone.Of(0x5AD3FF), Emblems.Drop);
    public static readonly BlockColorPalette Plum = new("Plum", Tone.Of(0x70179F), Emblems.Moon);
    public static readonly BlockColorPalette Clover = new("Clover", Tone.Of(0x10A067), Emblems.Leaf);
    public static readonly BlockColorPalette Ink = new("Ink", Tone.Of(0x2A304E), Emblems.Bolt);
    public static readonly BlockColorPalette Pearl = new("Pearl", Tone.Of(0xF4F6FF), Emblems.Cross);
    public static readonly BlockColorPalette Rose = new("Rose", Tone.Of(0xFF93BB), Emblems.Flower);
    public static readonly BlockColorPalette Tangerine = new("Tangerine", Tone.Of(0xFC751B), Emblems.Ring);

    /// <summary>
    /// The built-in colors by index. The order keeps neighbors distinct for every kind of color vision, including where a
    /// shifted palette wraps around.
    /// </summary>
    public static readonly BlockColorPalette[] All =
    [
        Cherry,
        Lemon,
        Royal,
        Sky,
        Plum,
        Clover,
        Ink,
        Pearl,
        Rose,
        Tangerine,
    ];

    /// <summary>The look of a block whose color is not revealed yet.</summary>
    public static readonly BlockColorPalette Hidden = new("Hidden", Tone.Of(0x9A96C4), Emblems.Question);

    /// <summary>The look of a block whose color is secret until it is uncovered.</summary>
    public static readonly BlockColorPalette Mystery = new("Mystery", Tone.Of(0x4A4384), Emblems.Question);

    /// <summary>The floor of a well that requires this color. A white one is deeper, or it looks like a block.</summary>
    public SKColor SlotColor { get; init; } = Tone.Tint.Deep(Tone.Tint.Lightness() > 0.95f ? 0.19f : 0.07f);

    /// <summary>The color towards which covered blocks and containers fade, or <c>null</c> for the theme's.</summary>
    public SKColor? InactiveColor { get; init; }

    /// <summary>The whole material of covered blocks and containers, or <c>null</c> to derive it.</summary>
    public Tone? InactiveTone { get; init; }

    /// <summary>Identifies the emblem and the colors in a recipe's key.</summary>
    public string Key => $"{Name}{Tone.Key}{SlotColor}{InactiveColor}{InactiveTone?.Key}";

    /// <summary>Returns the material of a covered block or container: muted, but with its hue intact.</summary>
    public Tone Covered(Theme theme) =>
        InactiveTone ?? Tone.Towards(InactiveColor ?? (theme.IsDark ? DarkShade : LightShade), 0.34f);
}

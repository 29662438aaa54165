using Engine.Graphics;
using Kernel.Art;
using Kernel.View;

namespace Kernel.Mechanics.PictureBoxes;

/// <summary>
/// The colors of picture levels: those of ordinary levels, followed by the shades that pictures need.
/// </summary>
public sealed class PictureBoxColorPalette
{
    readonly BlockColorPalette[] _colors =
    [
        .. BlockColorPalette.All,
        new("Cocoa", Tone.Of(0x8A5230), Emblems.Gem),
        new("Sand", Tone.Of(0xF2D2A0), Emblems.Moon),
        new("Lime", Tone.Of(0xA4DE3C), Emblems.Drop),
        new("Pine", Tone.Of(0x0B5C48), Emblems.Star),
        new("Slate", Tone.Of(0x8790A8), Emblems.Heart),
        new("Lilac", Tone.Of(0xB99BF5), Emblems.Ring),
        new("Teal", Tone.Of(0x14B8B0), Emblems.Bolt),
        new("Wine", Tone.Of(0x851238), Emblems.Cross),
        new("Magenta", Tone.Of(0xE5339E), Emblems.Leaf),
        new("Ochre", Tone.Of(0xC9941A), Emblems.Flower),
        new("Navy", Tone.Of(0x1E2F86), Emblems.Moon),
    ];

    public int ColorCount => _colors.Length;

    /// <summary>Returns a color. Indexes past the last one wrap around.</summary>
    public BlockColorPalette GetBlockColorPalette(int index) => _colors[index % _colors.Length];
}

/// <summary>
/// Makes a level use the <see cref="PictureBoxColorPalette"/>. Bind it in the scene of a picture level.
/// </summary>
public sealed class PictureBoxColorPaletteModeProvider : IColorPaletteModeProvider
{
    static readonly PictureBoxColorPalette Palette = new();

    public int GetColorsCount() => Palette.ColorCount;

    public BlockColorPalette GetBlockColorPalette(int index) => Palette.GetBlockColorPalette(index);
}

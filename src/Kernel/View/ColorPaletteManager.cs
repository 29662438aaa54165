using Engine.Graphics;
using Kernel.Art;
using Kernel.Level;

namespace Kernel.View;

/// <summary>Supplies the palette of a game mode that has its own. The level's color shift does not apply.</summary>
public interface IColorPaletteModeProvider
{
    int GetColorsCount();
    BlockColorPalette GetBlockColorPalette(int index);
}

/// <summary>Maps the color indices of blocks and slots to the colors of the current level.</summary>
public sealed class ColorPaletteManager(LevelModel level)
{
    static readonly Tone[] PortalTones = [Theme.Brand, Theme.Gold, Theme.Go, Theme.Stop];

    [Inject(Optional = true)]
    readonly IColorPaletteModeProvider? _mode = null;

    public int ColorsCount => _mode?.GetColorsCount() ?? BlockColorPalette.All.Length;

    /// <summary>Returns the color for an index. A negative index gives the look of a hidden block.</summary>
    public BlockColorPalette GetBlockColorPalette(int index) =>
        index < 0
            ? BlockColorPalette.Hidden
            : _mode?.GetBlockColorPalette(index) ?? BlockColorPalette.All[GetShiftIndex(index)];

    /// <summary>Returns the main color of an index, for effects and the interface.</summary>
    public Color GetColorByIndex(int index) => GetBlockColorPalette(index).Tone.Tint.ToColor();

    /// <summary>Returns the color of a container slot that requires the index.</summary>
    public Color GetSlotColorByIndex(int index) => GetBlockColorPalette(index).SlotColor.ToColor();

    /// <summary>Returns the color of a conveyor slot that accepts only the index.</summary>
    public Color GetConveyorSlotColorByIndex(int index) => GetSlotColorByIndex(index);

    /// <summary>Returns the material of a pair of portals. The color shift does not apply.</summary>
    public static Tone GetPortalMaterialByIndex(int index) => PortalTones[index % PortalTones.Length];

    /// <summary>Applies the color shift that makes a repeated level look different.</summary>
    public int GetShiftIndex(int index) => (index + level.ShiftColor) % BlockColorPalette.All.Length;
}

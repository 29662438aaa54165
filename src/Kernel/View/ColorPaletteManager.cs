using Kernel.Art;
using Kernel.Level;

namespace Kernel.View;

/// <summary>The colours of a game mode that has its own. They are not turned on through the palette.</summary>
public interface IColorPaletteModeProvider
{
    int GetColorsCount();
    BlockColour GetBlockColorPalette(int index);
}

/// <summary>Which colours the level in play wears. Its blocks and slots only know their index.</summary>
public sealed class ColorPaletteManager(LevelModel level)
{
    [Inject(Optional = true)]
    readonly IColorPaletteModeProvider? _mode = null;

    public int ColorsCount => _mode?.GetColorsCount() ?? BlockColour.All.Length;

    /// <summary>Below 0 stands what shows no colour yet.</summary>
    public BlockColour GetBlockColorPalette(int index) =>
        index < 0 ? BlockColour.Hidden : _mode?.GetBlockColorPalette(index) ?? BlockColour.All[GetShiftIndex(index)];

    /// <summary>A level that is played again may be turned on through the palette.</summary>
    public int GetShiftIndex(int index) => (index + level.ShiftColor) % BlockColour.All.Length;
}

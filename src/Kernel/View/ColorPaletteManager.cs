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

/// <summary>Supplies the colors of the current level, from the palette of the current theme.</summary>
public sealed class ColorPaletteManager(LevelModel level)
{
    /// <summary>The binding ID of the dark theme's palette, and the name of its file.</summary>
    public const string DARK_THEME_ID = "DarkThemePalette";

    /// <summary><c>null</c> unless the game mode has its own palette.</summary>
    [Inject(Optional = true)]
    readonly IColorPaletteModeProvider? _mode = null;

    /// <summary><c>null</c> in the editor, which always shows the light palette.</summary>
    [Inject(Optional = true)]
    readonly ICoreThemeState? _themeState = null;

    [Inject(Id = DARK_THEME_ID)]
    readonly ColorPaletteConfig _darkConfig = null!;

    [Inject]
    public ColorPaletteConfig Config { get; private set; } = null!;

    public ColorPaletteConfig ActiveConfig => _themeState is { IsDark: true } ? _darkConfig : Config;

    public int ColorsCount => _mode?.GetColorsCount() ?? Config.ColorPalette.Length;

    /// <summary>The tint of a mechanic's sprites while something covers them.</summary>
    public Color SlotsInactiveColor => ActiveConfig.SlotsInactiveColor ?? ColorPaletteConfig.CoveredTint;

    public Tone StorageColorPalette => ActiveConfig.StorageColorPalette;
    public Color StorageSlotColor => ActiveConfig.StorageSlotColor;
    public Tone ConveyorPainterPalette => ActiveConfig.ConveyorPainterPalette;
    public Color InactivePainterSlot => ActiveConfig.InactivePainterSlot;
    public Tone HalfLockerItemActive => ActiveConfig.HalfLockerItemActive;
    public Tone HalfLockerItemInactive => ActiveConfig.HalfLockerItemInactive;
    public Tone KeyLockItemActive => ActiveConfig.KeyLockItemActive;
    public Tone BlockBoxActive => ActiveConfig.BlockBoxActive;
    public Color BlockBoxScotchColorBlocked => ActiveConfig.BlockBoxScotchColorBlocked;
    public Color ConveyorSegmentMainMaterial => ActiveConfig.ConveyorSegmentMainMaterial;
    public Tone ConveyorSegmentBorderMaterial => ActiveConfig.ConveyorSegmentBorderMaterial;
    public Tone ConveyorPlacementButtonPalette => ActiveConfig.ConveyorPlacementButtonPalette;
    public Color ConveyorArrowColor => ActiveConfig.ConveyorArrowColor;
    public Color ConveyorPlacementColor => ActiveConfig.ConveyorPlacementColor;
    public Tone PhantomBoxBase => ActiveConfig.PhantomBoxBase;
    public Tone PhantomBoxSides => ActiveConfig.PhantomBoxSides;
    public Color PhantomBoxOutline => ActiveConfig.PhantomBoxOutline;
    public Tone RopeColorPalette => ActiveConfig.RopeColorPalette;
    public Tone BlockerNdoMaterial => ActiveConfig.BlockerNdoMaterial;
    public IReadOnlyList<BurstKind> BlockerNdoParticleSprites => ActiveConfig.BlockerNdoParticleSprites;
    public Tone BombWickActivePalette => ActiveConfig.BombWickActivePalette;
    public Tone BombWickInactivePalette => ActiveConfig.BombWickInactivePalette;
    public Color CurtainPanelColor => ActiveConfig.CurtainPanelColor;
    public Color CurtainFadeColor => ActiveConfig.CurtainFadeColor;
    public IReadOnlyList<Tone> LinkedLidAntennaColors => ActiveConfig.LinkedLidAntennaColors;

    public ConveyorColors Conveyor => ActiveConfig.Conveyor;

    public ThemedConveyorColors ThemedConveyor => new(Config.Conveyor, _darkConfig.Conveyor);

    public BlockColorPalette GetHiddenColorPalette() => ActiveConfig.Hidden;

    public BlockColorPalette GetMysteryPalette() => ActiveConfig.Mystery;

    public BlockColorPalette GetSlotMysteryPalette() => ActiveConfig.MysterySlot;

    /// <summary>Returns the color for an index. A negative index gives the look of a hidden block.</summary>
    public BlockColorPalette GetBlockColorPalette(int index) =>
        index < 0
            ? GetHiddenColorPalette()
            : _mode?.GetBlockColorPalette(index) ?? ActiveConfig.GetBlockColorPalette(GetShiftIndex(index));

    /// <summary>Returns the main color of an index, for effects and the interface.</summary>
    public Color GetColorByIndex(int index) =>
        IsConfigured(index)
            ? ActiveConfig.GetColorByIndex(GetShiftIndex(index))
            : GetBlockColorPalette(index).Tone.Tint.ToColor();

    /// <summary>Returns the color of a container slot that requires the index.</summary>
    public Color GetSlotColorByIndex(int index) => GetBlockColorPalette(index).SlotColor.ToColor();

    /// <summary>Returns the color of a conveyor slot that accepts only the index.</summary>
    public Color GetConveyorSlotColorByIndex(int index) =>
        IsConfigured(index)
            ? ActiveConfig.GetConveyorSlotColorByIndex(GetShiftIndex(index))
            : GetSlotColorByIndex(index);

    /// <summary>Returns the material of a pair of portals. The color shift does not apply.</summary>
    public Tone GetPortalMaterialByIndex(int index) => ActiveConfig.GetPortalMaterialByIndex(index);

    /// <summary>Applies the color shift that makes a repeated level look different.</summary>
    public int GetShiftIndex(int index) => (index + level.ShiftColor) % Config.ColorPalette.Length;

    bool IsConfigured(int index) => index >= 0 && _mode == null;
}

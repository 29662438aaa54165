namespace Editor.Viewport;

/// <summary>The paint settings that the panels choose and the tools use.</summary>
sealed class PaintBlockContext : IColorSlotPaintModeProvider
{
    /// <summary>The value of <see cref="Mechanic"/> while none is chosen.</summary>
    public const LevelObjectType NoMechanic = LevelObjectType.Admin;

    /// <summary>Raised when the color, the shape or the picture mode is set.</summary>
    public event Action? PropertyChanged;

    public event Action? MechanicChanged;

    /// <summary>The palette index, or -1 for any color.</summary>
    public int Color
    {
        get;
        set
        {
            field = value;
            SendPropertiesChanged();
        }
    }

    public BlockShape Shape
    {
        get;
        set
        {
            field = value;
            SendPropertiesChanged();
        }
    }

    public BlockKey Key => new(Color, Shape);

    public LevelObjectType Mechanic
    {
        get;
        set
        {
            field = value;
            MechanicChanged?.Invoke();
        }
    } = NoMechanic;

    /// <summary>Whether the level has a picture box.</summary>
    public bool PictureBoxMode
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SendPropertiesChanged();
        }
    }

    /// <summary>Whether a picture's slots show the finished picture instead of their blocks.</summary>
    public bool CapVisible { get; set; }

    public bool SlotOnly => PictureBoxMode && CapVisible;

    /// <summary>The columns and rows of new containers.</summary>
    public Vector2Int BoxSize { get; set; } = new(2, 2);

    /// <summary>Whether new containers have no blocks.</summary>
    public bool BoxEmpty { get; set; }

    public bool GeneratorMode { get; set; }
    public GeneratorData? SelectedGenerator { get; set; }
    public bool FigureGeneratorMode { get; set; }
    public FigureGeneratorData? SelectedFigureGenerator { get; set; }

    public void SendPropertiesChanged() => PropertyChanged?.Invoke();
}

/// <summary>Uses the pictures' larger palette while the level has a picture box.</summary>
sealed class EditorPictureBoxPaletteModeProvider(PaintBlockContext context, ColorPaletteConfig config)
    : IColorPaletteModeProvider
{
    readonly PictureBoxColorPalette _pictures = new();

    public int GetColorsCount() => context.PictureBoxMode ? _pictures.ColorCount : config.ColorPalette.Length;

    public BlockColorPalette GetBlockColorPalette(int index) =>
        context.PictureBoxMode ? _pictures.GetBlockColorPalette(index) : config.GetBlockColorPalette(index);
}

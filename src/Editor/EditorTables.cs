namespace Editor;

/// <summary>Lists the editor's tools, panels and menu rows. Each is bound once, so that others can inject it.</summary>
static class EditorTables
{
    /// <summary>The paint tools, in the order in which a press reaches them.</summary>
    public static readonly Type[] Tools =
    [
        typeof(PaintCameraController),
        typeof(PaintColorContainerController),
        typeof(PaintConveyorSegmentController),
        typeof(PaintConveyorResizeController),
        typeof(PaintConveyorPortalController),
        typeof(PaintConveyorReverseController),
        typeof(PaintContainerController),
        typeof(PaintGeneratorContainerController),
        typeof(PaintContainerRopeController),
        typeof(PaintTowerController),
        typeof(PaintPictureBoxController),
        typeof(PaintPictureBoxBlockFillController),
        typeof(PaintConveyorFeaturesController),
        typeof(PaintCurtainController),
    ];

    /// <summary>The panels, in the order in which they join their areas of the <see cref="EditorLayout"/>.</summary>
    public static readonly Type[] Panels =
    [
        typeof(LevelEditorNavbarLevels),
        typeof(LayersNavbar),
        typeof(TowerLayersNavbar),
        typeof(PictureBoxNavbar),
        typeof(EditorViewport),
        typeof(LevelStatisticsPanel),
        typeof(GridPanel),
        typeof(PaletteBar),
        typeof(BottomNavbar),
        typeof(PictureBoxConverterWindow),
    ];

    /// <summary>The classes that implement <see cref="IMenuRows"/>.</summary>
    public static readonly Type[] MenuRows =
    [
        typeof(ObjectMenuRows),
        typeof(LevelMenuRows),
        typeof(ConveyorMenuRows),
        typeof(MechanicMenuRows),
        typeof(GeneratorMenuRows),
        typeof(SetupLevelMetaWindow),
        typeof(PaintTowerController),
        typeof(PaintPictureBoxController),
    ];
}

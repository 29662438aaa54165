using Editor.Preview;
using Kernel.Configs;

namespace Editor;

static class LevelEditorInstaller
{
    public static GameStateConfig State =>
        new(nameof(LevelEditorState), "LevelEditor", () => new LevelEditorScene(), Install)
        {
            Design = CanvasDesign.Filling(new(1440, 810)),
        };

    static void Install(DependencyContainer state)
    {
        state
            .Bind<LevelEditorStateContext>()
            .From(s => new LevelEditorStateContext(
                s.Get<IGameStateHolder>().Params as LevelEditorStateParams ?? new()
            ));
        state.Bind<LevelEditorStateController>();
        state.Bind(state.Get<Content>().LoadOptionalConfig<LevelEditorSettings>() ?? new());
        state.Bind(state.Get<Content>().LoadOptionalConfig<CameraControllerSettings>() ?? new());
        InstallWindows(state);
        InstallDocument(state);
        InstallViewport(state);
        InstallTools(state);
        InstallPictures(state);
        InstallLibrary(state);
        foreach (var type in EditorTables.Tools.Union(EditorTables.Panels).Union(EditorTables.MenuRows))
            state.Bind(type);
    }

    static void InstallWindows(DependencyContainer state)
    {
        state.Bind<UISolutionContext>();
        state.Bind<ToolRoot>();
        state.Bind<EditorLayout>();
        state.Bind<YesNoModalWindow>();
        state.Bind<InfoModalWindow>();
        state.Bind<MessageModalWindow>();
    }

    static void InstallDocument(DependencyContainer state)
    {
        state.Bind<UndoManager>();
        state.Bind<LevelModelEditor>();
        state.Bind<LevelEditorManager>();
        state.Bind<LevelEditorConvSlotFeatures>();
        state.Bind<EditorLayersManager>().Eager();
        state.Bind<PlayChecks>();
        state.Bind<PlayTestStarter>();
    }

    static void InstallViewport(DependencyContainer state)
    {
        state.Bind<PaintBlockContext>();
        state.Bind<PaintManager>();
        state.Bind<EditorPictureBoxPaletteModeProvider>();
        state.Bind<ColorPaletteManager>().From(s => new ColorPaletteManager(s.Get<LevelModelEditor>().LevelModel));
        state.Bind(new SoundsHelper(new()));
        state.Bind<EditorViewManager>();
        state.Bind<Camera>().Id(Camera.Gameplay).From(s => s.Get<EditorViewManager>().Camera);
        state.Bind<CameraController>();
        state.Bind<EditorCameraController>();
        state.Bind<EditorInputController>();
        state.Bind<GridController>();
        state.Bind<SelectionManager>();
        state.Bind<SelectObjectsContext>();
        state.Bind<ContextMenuController>();
        state.Bind<LevelEditorContextMenuController>();
    }

    static void InstallTools(DependencyContainer state)
    {
        state.Bind<SlotBrush>();
        state.Bind<ContainerMechanicBrush>();
        state.Bind<LevelStatistics>();
        state.Bind<LevelEditorShuffleController>();
        state.Bind<CopyPasteController>().Eager();
        state.Bind<FigureGeneratorUnfolder>().Eager();
        state.Bind<LevelShuffleWidget>();
        state.Bind<LevelBoundsWidget>();
        state.Bind<SetupConveyorWindow>();
        state.Bind<SetupConveyorSlotsWindow>();
        state.Bind<SetupConveyorPortalsWidget>();
        state.Bind<ConveyorPainterFeatureWindow>();
        state.Bind<ContainerBlockerWindow>();
        state.Bind<SetupSlidingDoorWindow>();
        state.Bind<ContainerPairLockWindow>();
        state.Bind<ContainerPairRopeWidget>();
        state.Bind<BombColorFeatureWindow>();
        state.Bind<SetupFigGenSizeWidget>();
        state.Bind<SetupGeneratorDirWidget>();
    }

    static void InstallPictures(DependencyContainer state)
    {
        state.Bind<PictureBoxBlockFillSettings>();
        state.Bind<PictureBoxEditorViewManager>();
        state.Bind<LevelUploader>();
    }

    static void InstallLibrary(DependencyContainer state)
    {
        state.Bind(
            state.Get<ILevelsServerProvider>().LevelsUrl == "" ? typeof(LevelFilesApiV1) : typeof(LevelsServerApiV1)
        );
        state.Bind<LevelPublishValidator>();
        state.Bind<LevelsPanelModalWindow>();
        state.Bind<EditorLevelsManager>();
        state.Bind<LibraryCommands>();
        state.Bind<LoadLevelModalWindow>();
        state.Bind<SaveAsLevelModalWindow>();
    }
}

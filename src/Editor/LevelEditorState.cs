namespace Editor;

/// <summary>The game state in which levels are edited.</summary>
sealed class LevelEditorState : GameState<LevelEditorStateContext, LevelEditorStateController, LevelEditorHUD>;

/// <param name="LevelData">The level that comes back from a play test, or <c>null</c>.</param>
/// <param name="View">What the camera shows, or <c>null</c> for the middle.</param>
sealed record LevelEditorStateParams(LevelServerData? LevelData = null, EditorCameraView? View = null)
    : IGameStateParams;

sealed class LevelEditorStateContext(LevelEditorStateParams parameters)
    : GameStateContext<LevelEditorStateParams>(parameters);

/// <summary>Starts the document, and keeps the canvas dark and English while the editor is open.</summary>
sealed class LevelEditorStateController(
    LevelEditorScene scene,
    ToolRoot root,
    ILevelEditorLocal document,
    Canvas canvas,
    IPlatform platform
) : IGameStateController
{
    readonly Theme _theme = canvas.Theme;
    readonly string _language = canvas.Language;

    public async Task Initialize()
    {
        Log.Info("[LevelEditorStateController] Initialize");
        platform.SetWideWindow(true);
        canvas.Theme = Theme.Dark;
        canvas.Language = "en";
        scene.Add(root);
        await document.Initialize();
    }

    public void Dispose()
    {
        if (canvas.Theme == Theme.Dark)
            canvas.Theme = _theme;
        if (canvas.Language == "en")
            canvas.Language = _language;
    }
}

sealed class LevelEditorScene : Element
{
    public LevelEditorScene() => Add(new UIPool());
}

/// <summary>Builds the editor's panels and opens the first level. Escape closes windows, but never the editor.</summary>
sealed class LevelEditorHUD : HUD
{
    [Inject]
    readonly ILevelEditorLocal _document = null!;

    [Inject]
    readonly LibraryCommands _commands = null!;

    [Inject]
    readonly LevelEditorStateContext _context = null!;

    [Inject]
    readonly UnsavedWork _unsaved = null!;

    protected override Element Build() => new();

    protected override async Task ShowCompletion(CancellationToken ct)
    {
        Log.Info("[LevelEditorHUD] Start ShowCompletion");
        await base.ShowCompletion(ct);
        Log.Info("[LevelEditorHUD] Start UI set-up");
        _document.CreatePanels();
        var kept = _unsaved.Resume(_commands);
        _commands.OpenFirstLevel(_context.Params.LevelData ?? kept).Forget();
    }

    protected override void OnBackButton() { }
}

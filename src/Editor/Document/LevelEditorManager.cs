using Editor.Preview;

namespace Editor.Document;

sealed class LevelEditorManager(
    DependencyContainer services,
    LevelModelEditor editor,
    IUndoManager history,
    PaintManager paint,
    PaintBlockContext context,
    PlayChecks checks,
    EventDispatcher dispatcher
) : ILevelEditorLocal
{
    [Inject]
    readonly EditorInputController _input = null!;

    [Inject]
    readonly PlayTestStarter _playTest = null!;

    /// <summary>The fingerprint of the stored state, or <c>null</c> if the level was opened with unsaved changes.</summary>
    string? _saved;

    public bool HasUnsavedChanges
    {
        get
        {
            editor.SendSaving(); // An open window may hold a change that is not recorded yet.
            return HasRecordedChanges;
        }
    }

    public bool HasRecordedChanges => _saved != Fingerprint();

    public Task Initialize()
    {
        _input.Initialize(this);
        foreach (var tool in EditorTables.Tools)
            paint.RegisterPaintController((IPaintController)services.Get(tool));
        MarkSaved();
        return Task.CompletedTask;
    }

    public void CreatePanels()
    {
        foreach (var panel in EditorTables.Panels)
            services.Get(panel);
    }

    public void Undo() => history.Undo();

    public void Redo() => history.Redo();

    public void Populate(LevelServerData level)
    {
        if (level.Data == null)
            return;
        var records = editor.Prepare(level.ReadLevel());
        var meta = level.ReadMeta();
        ResetModesAndContexts();
        history.Reset();
        editor.LoadLevelData(records, meta);
        _saved = level.HasUnsavedChanges ? null : Fingerprint();
        dispatcher.Dispatch(new LevelEditorSettingsEvent(LevelEditorSettingsEvent.UPDATED));
        dispatcher.Dispatch(new GroupsLevelsEvent(GroupsLevelsEvent.CHANGE_META_OPTIONS));
    }

    public LevelData GetLevelData()
    {
        editor.SendSaving();
        history.AddAction(new TidyLevelUndo());
        LevelOverlaps.Compute(editor.LevelData);
        return editor.LevelModel.GetData();
    }

    public string GetLevelText()
    {
        editor.SendSaving();
        return ToText();
    }

    public void KeepUnfinished(string text)
    {
        var level = LevelData.Parse(text);
        level.Version = editor.LevelData.Version;
        editor.LoadLevelData(editor.Prepare(level), editor.LevelMetaData);
        GetLevelData();
    }

    public LevelMetaData GetLevelMeta() => editor.LevelMetaData;

    public LevelMetaData ClonePartiallyMetaData() => editor.LevelMetaData.ClonePartially();

    public void MarkSaved() => _saved = Fingerprint();

    public bool PlayLevel(out string? errorMessage)
    {
        editor.SendSaving();
        errorMessage = checks.FindProblem();
        if (errorMessage != null)
            return false;
        var played = GetTidyText();
        errorMessage = checks.FindRefusal(played);
        if (errorMessage == null)
            _playTest.Start(
                played,
                services.Get<LibraryCommands>().CopyLevel(),
                services.Get<EditorCameraController>().View
            );
        return errorMessage == null;
    }

    /// <summary>Returns the level as it would be saved. The edited one keeps what is unfinished.</summary>
    string GetTidyText()
    {
        var tidy = new TidyLevelUndo();
        services.Inject(tidy);
        tidy.Redo();
        try
        {
            LevelOverlaps.Compute(editor.LevelData);
            return ToText();
        }
        finally
        {
            tidy.Undo();
        }
    }

    string ToText()
    {
        var level = editor.LevelModel.GetData();
        level.Version = editor.LevelData.Version;
        return level.ToText();
    }

    void ResetModesAndContexts()
    {
        if (editor.IsGeneratorMode)
        {
            context.GeneratorMode = false;
            context.SelectedGenerator = null;
            paint.ChangeBrushMode(BrushEditMode.None);
            dispatcher.Dispatch(new EditorLevelLayersEvent(EditorLevelLayersEvent.GENERATOR_MODE_OFF));
        }
        if (context.FigureGeneratorMode)
        {
            context.FigureGeneratorMode = false;
            context.SelectedFigureGenerator = null;
            dispatcher.Dispatch(new EditorLevelLayersEvent(EditorLevelLayersEvent.FIG_GEN_MODE_OFF));
        }
    }

    /// <summary>Returns the level's text without the id counter, which undo does not take back.</summary>
    string Fingerprint()
    {
        // What covers what is computed on a copy, so that merely looking for changes makes none.
        var level = LevelData.Parse(editor.LevelModel.GetData().ToText());
        LevelOverlaps.Compute(level);
        level.MaxInstanceId = 0;
        return level.ToText() + LevelServerData.TextOf(editor.LevelMetaData);
    }
}

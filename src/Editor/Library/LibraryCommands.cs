namespace Editor.Library;

/// <summary>Turns the designer's commands into library operations, asking first when unsaved work would be lost.</summary>
sealed class LibraryCommands
{
    readonly EditorLevelsManager _library;
    readonly ILevelEditorLocal _document;
    readonly LoadLevelModalWindow _loadWindow;
    readonly SaveAsLevelModalWindow _saveAsWindow;

    [Inject]
    readonly YesNoModalWindow _yesNo = null!;

    [Inject]
    readonly InfoModalWindow _info = null!;

    [Inject]
    readonly IGameStateGateway _gateway = null!;

    public LibraryCommands(
        EditorLevelsManager library,
        ILevelEditorLocal document,
        LoadLevelModalWindow loadWindow,
        SaveAsLevelModalWindow saveAsWindow
    )
    {
        _library = library;
        _document = document;
        _loadWindow = loadWindow;
        _saveAsWindow = saveAsWindow;
        loadWindow.OnLevelLoad += Load;
        loadWindow.OnLevelDownload += (_, _) => library.DownloadLevelJson();
        saveAsWindow.SaveAsLevelClicked += SaveAs;
        saveAsWindow.RewriteLevelClicked += level => library.RewriteLevel(level).Forget();
    }

    public bool HasUnsavedChanges => _document.HasUnsavedChanges;

    /// <summary>Signs in and opens the level that comes back from a play test, or the last one, or a new one.</summary>
    public async Task OpenFirstLevel(LevelServerData? played)
    {
        // The played level comes first, so that no answer of the server can cost unsaved work.
        if (played != null)
            _library.SetCurrentLevelData(played);
        else
            _library.CreateNewLevel();
        if (await _library.SignIn() && played == null)
            await _library.LoadLastLevel();
    }

    public void NewLevel() => Replace(_library.CreateNewLevel);

    public void Open() => _loadWindow.Show(_library.CurrentLevel);

    public void SaveAs()
    {
        if (_library.CurrentLevel is { } level)
            _saveAsWindow.Show(level);
    }

    public void LoadNextLevel(int direction)
    {
        if (_library.GetNextLevelMeta(direction) is { } next)
            Load(next, next.CurrentVersion);
    }

    public void Exit() =>
        Replace(() =>
        {
            // Changes that still count as unsaved would come back with the editor.
            _document.MarkSaved();
            _gateway.EnterMeta().Forget();
        });

    /// <summary>Returns the level as it is being edited, to be opened again later.</summary>
    public LevelServerData CopyLevel() =>
        (_library.CurrentLevel ?? LevelServerData.CreateEmpty()) with
        {
            Data = _document.GetLevelText(),
            Meta = LevelServerData.TextOf(_document.GetLevelMeta()),
            HasUnsavedChanges = HasUnsavedChanges,
        };

    /// <summary>Runs something that replaces the document, after a question if it has unsaved changes.</summary>
    public void Replace(Action replace)
    {
        if (_document.HasUnsavedChanges)
            _yesNo.Show(new("Unsaved Changes", "The level has unsaved changes. Discard them?", replace));
        else
            replace();
    }

    void Load(StoredLevelInfo level, int version) => Replace(() => _library.LoadLevel(level, version).Forget());

    void SaveAs(string? groupId, string? levelId)
    {
        if (string.IsNullOrEmpty(groupId) || string.IsNullOrEmpty(levelId))
            _info.Show("Save As", "Invalid Data.\nGroupId or LevelId is empty!");
        else
            _library.SaveAsLevel(groupId, levelId).Forget();
    }

    [EventHandler(GroupsLevelsEvent.CHANGE_LEVEL_VERSION)]
    void ChangeLevelVersionHandler(GroupsLevelsEvent e)
    {
        if (_library.CurrentLevel is not { } level)
            return;
        if (e.Version != level.Version && _library.CurrentInfo is { } info && info.Versions.Contains(e.Version))
            Load(info, e.Version);
        else
            _info.Show("Loading Level", "The selected level version is invalid!");
    }
}

namespace Editor.Library;

/// <summary>The bar with the library's commands and the current level's name, version and loop flag.</summary>
sealed class LevelEditorNavbarLevels : Navbar
{
    /// <summary>The least time between two looks for changes, in seconds.</summary>
    const float CheckInterval = 0.25f;

    readonly EditorLevelsManager _library;
    readonly ILevelEditorLocal _document;
    readonly EventDispatcher _dispatcher;
    readonly Label _name = ToolText.Heading("Level Name | Group Name");
    readonly ToolButton _save;
    readonly ToolToggle _loop;
    readonly Dropdown _versionList;
    List<LevelVersionInfo> _versions = [];
    bool _hasChanged = true;
    float _sinceCheck;

    public LevelEditorNavbarLevels(
        EditorLayout layout,
        LibraryCommands commands,
        LevelsPanelModalWindow panel,
        EditorLevelsManager library,
        ILevelEditorLocal document,
        IUndoManager history,
        UISolutionContext windows,
        LevelModelEditor editor,
        EventDispatcher dispatcher
    )
    {
        _library = library;
        _document = document;
        _dispatcher = dispatcher;
        this.AddButton(Icons.Update, "Reload the catalogue", () => library.ReloadLevels().Forget());
        this.AddButton("New", commands.NewLevel).Icon = Icons.New;
        this.AddButton("Open", commands.Open).Icon = Icons.Open;
        _save = this.AddButton("Save", () => library.SaveLevel().Forget());
        _save.Icon = Icons.Save;
        this.AddButton("Save as", commands.SaveAs);
        this.AddButton("Levels", () => panel.Show(library.CurrentLevel?.GroupID)).Icon = Icons.Menu;
        this.AddSeparator();
        Add(new LevelEditorNavbarControl(document, history));
        this.AddSpacer();
        this.AddButton(Icons.ArrowLeft, "Previous level", () => commands.LoadNextLevel(-1), ButtonStyle.Flat);
        _name.Style = new(15, true);
        _name.MaxLines = 1;
        Add(_name);
        this.AddButton(Icons.ArrowRight, "Next level", () => commands.LoadNextLevel(1), ButtonStyle.Flat);
        this.AddSpacer();
        _loop = this.AddToggle("Loop", true, _ =>
            dispatcher.Dispatch(new CommonLevelMetaEvent(CommonLevelMetaEvent.LOOP_OPTIONS))
        );
        var versions = this.AddRow();
        _versionList = versions.AddDropdown("Version", OnVersionSelected);
        versions.AddButton("Upgrade", () => library.UpgradeCurrentLevel().Forget()).Icon = Icons.ArrowUp;
        versions.AddButton("Publish", () => library.PublishCurrentLevel().Forget(), ButtonStyle.Primary).Icon =
            Icons.Publish;
        versions.SetVisible(library.HasVersions);
        this.AddButton(Icons.Unlock, "Release blocked input", windows.ResetBlockerCounter);
        this.AddButton("Exit", commands.Exit).Icon = Icons.Exit;
        layout.Top.Add(this);
        editor.OnLevelChanged += () => _hasChanged = true;
    }

    protected override void Update(float dt)
    {
        _sinceCheck += dt;
        if (!_hasChanged || _sinceCheck < CheckInterval)
            return;
        _hasChanged = false;
        _sinceCheck = 0;
        _save.Style = _document.HasRecordedChanges ? ButtonStyle.Primary : ButtonStyle.Default;
    }

    [
        EventHandler(GroupsLevelsEvent.LEVEL_SAVED),
        EventHandler(GroupsLevelsEvent.LEVEL_LOADED),
        EventHandler(GroupsLevelsEvent.REFRESH)
    ]
    void Refresh()
    {
        _hasChanged = true;
        if (_library.CurrentLevel is not { } level)
            return;
        var version = _library.HasVersions ? $"{(level.Publish ? "[ P ]" : "")} {level.Version} " : "";
        _name.SetLiteral($"{version}{level.GroupID}|{level.LevelID}");
        _versions = [.. Enumerable.Reverse(_library.CurrentInfo?.VersionsInfo ?? [])];
        _versionList.SetChoices(
            _versions.Select(static info => info.GetVersionLabel()),
            _versions.FindIndex(info => info.Version == level.Version)
        );
    }

    [EventHandler(GroupsLevelsEvent.CHANGE_META_OPTIONS)]
    void OnLevelMetaChanged()
    {
        _hasChanged = true;
        _loop.Value = _document.GetLevelMeta().Loop;
    }

    void OnVersionSelected(int index, string _)
    {
        var version = _versions[index].Version;

        // The list shows the open version until another one has been loaded.
        Refresh();
        _dispatcher.Dispatch(new GroupsLevelsEvent(GroupsLevelsEvent.CHANGE_LEVEL_VERSION, version));
    }
}

namespace Editor.Library;

/// <summary>Chooses where the level is saved: under a new name, or over a level from the list.</summary>
sealed class SaveAsLevelModalWindow : ModalWindow<LevelServerData>
{
    readonly EditorLevelsManager _library;
    readonly NamePicker _group,
        _level;
    readonly TextField _search;

    public SaveAsLevelModalWindow(ToolRoot root, EditorLevelsManager library)
        : base(root, 420)
    {
        _library = library;
        SetTitle("Save As Level");
        _group = Body.Append(
            new NamePicker("Groups", "New Group Name", Icons.Plus, GroupSelected, () => ShowLevel(_level!.Value ?? ""))
        );
        _search = Body.AddText("Search Level", "", _ => _level!.SetChoices(LevelIds));
        _level = Body.Append(new NamePicker("Levels", "New Level Name", Icons.Edit, switched: ShowSearch));
        Footer.AddButton("Save", SaveClicked, ButtonStyle.Primary);
    }

    public event Action<string?, string?>? SaveAsLevelClicked;
    public event Action<StoredLevelInfo>? RewriteLevelClicked;

    LevelsGroupData? Group => _group.IsNew ? null : _library.FindGroup(_group.Value);

    IEnumerable<string> LevelIds =>
        (Group?.Levels ?? []).Select(static level => level.LevelID).Where(id => id.Contains(_search.Value));

    protected override void BeforeShow()
    {
        _group.ShowList(_library.Groups.Select(static group => group.GroupID), Model.GroupID);
        if (_library.FindGroup(Model.GroupID) == null)
            _group.ShowNew(Model.GroupID);
        ShowLevel(Model.LevelID);
    }

    /// <summary>Picks the group's level of that name, or offers the name for a new one.</summary>
    void ShowLevel(string levelId)
    {
        _search.Value = "";
        _level.ShowList(LevelIds, levelId);
        if (Model.IsPlaceholder || Group?.Find(levelId) == null)
            _level.ShowNew(levelId);
        ShowSearch();
    }

    void GroupSelected()
    {
        _search.Value = "";
        _level.SetChoices(LevelIds);
    }

    void ShowSearch()
    {
        // A new group has no levels to go back to.
        if (Group == null && !_level.IsNew)
            _level.ShowNew();
        _search.FieldRow().SetVisible(!_level.IsNew);
    }

    void SaveClicked()
    {
        Hide();
        if (!_level.IsNew && Group?.Find(_level.Value) is { } existing)
            RewriteLevelClicked?.Invoke(existing);
        else
            SaveAsLevelClicked?.Invoke(_group.Value, _level.Value);
    }
}

namespace Editor.Library;

/// <summary>Chooses where the level is saved: under a new name, or over a level from the list.</summary>
sealed class SaveAsLevelModalWindow : ModalWindow<LevelServerData>
{
    readonly EditorLevelsManager _library;
    readonly NamePicker _group,
        _level;
    readonly TextField _search;
    readonly Label _warning = ToolText.Of("", ToolArt.Warning);
    readonly ToolButton _save,
        _replace;

    public SaveAsLevelModalWindow(ToolRoot root, EditorLevelsManager library)
        : base(root, 420)
    {
        _library = library;
        SetTitle("Save As Level");
        _group = Body.Append(
            new NamePicker("Groups", "New Group Name", Icons.Plus, GroupSelected, () => ShowLevel(_level!.Value ?? ""))
        );
        _search = Body.AddText("Search Level", "", _ => ListLevels());
        _level = Body.Append(new NamePicker("Levels", "New Level Name", Icons.Edit, ShowTarget, ShowSearch));
        _warning.Grow = 1;
        Footer.Add(_warning);
        _save = Footer.AddButton("Save", SaveClicked, ButtonStyle.Primary);
        _replace = Footer.AddButton("Save", SaveClicked, ButtonStyle.Danger);
    }

    public event Action<string?, string?>? SaveAsLevelClicked;
    public event Action<StoredLevelInfo>? RewriteLevelClicked;

    LevelsGroupData? Group => _group.IsNew ? null : _library.FindGroup(_group.Value);

    /// <summary>The stored level that is picked, or <c>null</c> if the level is saved under a new name.</summary>
    StoredLevelInfo? Target => _level.IsNew ? null : Group?.Find(_level.Value);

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
        ListLevels();
    }

    void ListLevels()
    {
        _level.SetChoices(LevelIds);
        ShowTarget();
    }

    void ShowSearch()
    {
        // A new group has no levels to go back to.
        if (Group == null && !_level.IsNew)
            _level.ShowNew();

        // What was searched for in vain is probably the name of the new level.
        if (_level is { IsNew: true, Value: "" })
            _level.ShowNew(_search.Value);
        _search.FieldRow().SetVisible(!_level.IsNew);
        ShowTarget();
    }

    /// <summary>Warns while another level than the open one would be lost. Enter does not save then.</summary>
    void ShowTarget()
    {
        var isReplaced =
            Target is { } target
            && !target.IsPublished(target.CurrentVersion)
            && (Model.IsPlaceholder || (target.GroupID, target.LevelID) != (Model.GroupID, Model.LevelID));
        _warning.SetLiteral(
            isReplaced ? $"Replaces {Target!.GroupID}|{Target.LevelID}"
            : _level.Value == null ? "No such level. The pen names a new one"
            : ""
        );
        _save.SetVisible(!isReplaced);
        _replace.SetVisible(isReplaced);
    }

    void SaveClicked()
    {
        Hide();
        if (Target is { } existing)
            RewriteLevelClicked?.Invoke(existing);
        else
            SaveAsLevelClicked?.Invoke(_group.Value, _level.Value);
    }
}

namespace Editor.Library;

/// <summary>Picks a group, one of its levels and a version to load. The newest entries come first.</summary>
sealed class LoadLevelModalWindow : ModalWindow
{
    readonly EditorLevelsManager _library;
    readonly InfoModalWindow _info;
    readonly Dropdown _groupList,
        _levelList,
        _versionList;
    readonly TextField _search;
    List<LevelsGroupData> _groups = [];
    List<StoredLevelInfo> _levels = [];
    List<LevelVersionInfo> _versions = [];

    public LoadLevelModalWindow(ToolRoot root, InfoModalWindow info, EditorLevelsManager library)
        : base(root)
    {
        _library = library;
        _info = info;
        SetTitle("Load Level");
        _groupList = Body.AddDropdown("Groups", (_, _) => GroupSelected());
        _search = Body.AddText("Search", "", _ => ListLevels());
        _levelList = Body.AddDropdown("Levels", (_, _) => ListVersions());
        _versionList = Body.AddDropdown("Version");
        _versionList.FieldRow().SetVisible(library.HasVersions);
        Footer.AddButton("Load Level", LoadLevelClicked, ButtonStyle.Primary);
    }

    public event Action<StoredLevelInfo, int>? OnLevelLoad;
    public event Action<StoredLevelInfo, int>? OnLevelDownload;

    StoredLevelInfo? Level => _levels.ElementAtOrDefault(_levelList.Index);

    /// <summary>Opens the window on a level. What the catalogue does not have is left unpicked.</summary>
    public void Show(LevelServerData? level)
    {
        _groups = [.. _library.Groups];
        _groupList.SetChoices(
            _groups.Select(static group => group.GroupID),
            _groups.FindIndex(group => group.GroupID == level?.GroupID)
        );
        GroupSelected();
        _levelList.Index = _levels.FindIndex(info => info.LevelID == level?.LevelID);
        ListVersions();
        _versionList.Index = _versions.FindIndex(info => info.Version == level?.Version);
        Show();
    }

    /// <summary>Has no button, since only a browser can download.</summary>
    public void DownloadLevelClicked() => Answer("Download Level", OnLevelDownload);

    void GroupSelected()
    {
        _search.Value = "";
        ListLevels();
    }

    void ListLevels()
    {
        var all = _groups.ElementAtOrDefault(_groupList.Index)?.Levels ?? [];
        var search = _search.Value;
        _levels = [.. all.Where(level => level.LevelID.Contains(search)).Reverse()];
        _levelList.SetChoices(_levels.Select(static level => level.GetLevelLabel()), 0);
        ListVersions();
    }

    void ListVersions()
    {
        _versions = [.. Enumerable.Reverse(Level?.VersionsInfo ?? [])];
        _versionList.SetChoices(_versions.Select(static version => version.GetVersionLabel()), 0);
    }

    void LoadLevelClicked() => Answer("Load Level", OnLevelLoad);

    void Answer(string title, Action<StoredLevelInfo, int>? picked)
    {
        if (Level is not { } level || _versions.ElementAtOrDefault(_versionList.Index) is not { } version)
        {
            _info.Show(title, "The selected parameters are invalid!");
            return;
        }
        Hide();
        picked?.Invoke(level, version.Version);
    }
}

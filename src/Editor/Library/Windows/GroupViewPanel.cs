namespace Editor.Library;

/// <summary>Lists the catalogue's groups in a dropdown, and the chosen group's levels for selection.</summary>
sealed class GroupViewPanel
{
    readonly ILevelSource _source;

    public GroupViewPanel(ILevelSource source)
    {
        _source = source;
        Groups = new((_, groupId) => SelectGroup(groupId)) { Grow = 1 };
    }

    public Dropdown Groups { get; }
    public ToolList Levels { get; } = new() { IsMultiSelect = true };
    public LevelsGroupData? ActiveGroup { get; private set; }
    public bool HasSelected => Levels.Selected.Count > 0;

    public List<StoredLevelInfo> GetSelectedLevels() =>
        [.. Levels.Selected.Select(index => ActiveGroup!.Levels[index])];

    public void SelectGroup(string? groupId)
    {
        ClearSelection();
        Levels.Scroll.Offset = 0;
        Show(groupId);
    }

    /// <summary>Follows a new catalogue. Levels that are still there stay selected.</summary>
    public void Refresh()
    {
        var selected = GetSelectedLevels().Select(static level => level.LevelID).ToHashSet();
        Show(ActiveGroup?.GroupID);
        Levels.SetSelection(IndicesOf(selected));
    }

    /// <summary>Adds levels to the selection.</summary>
    public void Select(IReadOnlyCollection<string> levelIds) =>
        Levels.SetSelection([.. Levels.Selected, .. IndicesOf(levelIds)]);

    public void SelectAll() => Levels.SetSelection(Enumerable.Range(0, Levels.Items.Count));

    public void ClearSelection() => Levels.SetSelection([]);

    IEnumerable<int> IndicesOf(IReadOnlyCollection<string> levelIds) =>
        Enumerable.Range(0, Levels.Items.Count).Where(index => levelIds.Contains(ActiveGroup!.Levels[index].LevelID));

    void Show(string? groupId)
    {
        var ids = _source.Groups.Select(static group => group.GroupID).ToList();
        Groups.SetChoices(ids, ids.IndexOf(groupId!));
        ActiveGroup = _source.Groups.ElementAtOrDefault(Groups.Index);
        Levels.Items = ActiveGroup?.Levels.ConvertAll(static level => level.GetLevelLabel()) ?? [];
    }
}

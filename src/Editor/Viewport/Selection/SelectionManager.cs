namespace Editor.Viewport;

/// <summary>Something that shows a highlight while it is selected.</summary>
interface ISelectable
{
    SceneObject Transform { get; }
    ILevelObject Model { get; }

    void SetSelect(bool isSelected);

    /// <summary>Returns <c>false</c> once the object has left the level.</summary>
    bool IsValidObject();
}

/// <summary>A selection with the usual click rules, for objects that no paint tool selects.</summary>
sealed class SelectionManager(Input input)
{
    readonly List<ISelectable> _selected = [];

    public ISelectable? FirstSelection { get; set; }
    public bool HasSelection => _selected.Count > 0;
    public bool IsMultiSelect => _selected.Count > 1;

    public bool IsActiveCtrl() => input.IsDown(Key.Control);

    public bool IsSelected(ISelectable selectable) => _selected.Contains(selectable);

    public List<ISelectable> GetSelected() => [.. _selected];

    public IEnumerable<ILevelObject> GetSelectedModels(LevelObjectType type) =>
        _selected.Select(static selectable => selectable.Model).Where(model => model.ObjectType == type);

    /// <summary>Handles a click: with Control it toggles the object, otherwise it selects only it, or nothing.</summary>
    public void Select(ISelectable? selectable)
    {
        if (selectable == null)
            return;
        var wasSelected = IsSelected(selectable);
        if (!IsActiveCtrl())
            ClearSelection();
        if (!wasSelected)
            AddToSelect(selectable);
        else if (_selected.Remove(selectable))
            selectable.SetSelect(false);
        FirstSelection = _selected.FirstOrDefault();
    }

    public void AddToSelect(ISelectable selectable)
    {
        if (!IsSelected(selectable))
            _selected.Add(selectable);
        selectable.SetSelect(true);
    }

    public void ClearSelection()
    {
        _selected.ForEach(static selectable => selectable.SetSelect(false));
        _selected.Clear();
        FirstSelection = null;
    }

    public void CheckInvalidObjects()
    {
        _selected.RemoveAll(static selectable => !selectable.IsValidObject());
        FirstSelection = _selected.FirstOrDefault();
    }
}

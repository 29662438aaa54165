namespace Editor.Cells;

/// <summary>Takes the layer bar's place while a tower is edited, and shows the tower's layers.</summary>
sealed class TowerLayersNavbar : Navbar
{
    public const string SortHint = "Close the gaps in the numbering; empties the history";

    readonly PaintTowerController _tool;
    readonly ContextMenuWindow _menu;
    readonly ToolButton _all;
    readonly Row _layers = new() { Gap = ToolArt.Gap };

    public TowerLayersNavbar(EditorLayout layout, ToolRoot root, PaintTowerController tool, PaintManager paint)
        : base(40)
    {
        _tool = tool;
        _menu = new(root);
        Add(ToolText.Quiet("Tower layers"));
        _all = this.AddButton("All", tool.ShowHideAllLayers);
        this.AddButton(Icons.Menu, SortHint, tool.SortLayers);
        this.AddButton(Icons.Plus, "Add a layer", tool.AddNewLayer);
        this.AddSeparator();
        Add(new ScrollArea(_layers, isSideways: true) { Grow = 1 });
        this.AddButton("Done", () => paint.ChangeBrushMode(BrushEditMode.None));
        HidePanel();
        layout.Top.Add(this);
    }

    [EventHandler(EditorLevelLayersEvent.TOWER_MODE)]
    void ShowPanel()
    {
        RecreateNavbar();
        this.SetVisible(true);
    }

    [EventHandler(EditorLevelLayersEvent.LAYER_MODE)]
    void HidePanel() => this.SetVisible(false);

    [EventHandler(EditorLevelLayersEvent.TOWER_LAYER_UPD)]
    void RecreateNavbar()
    {
        _all.Icon = _tool.IsAllActive ? Icons.Show : Icons.ShowOff;
        _layers.Object.DestroyChildren();
        foreach (var (layer, isVisible) in _tool.LayersState)
            _layers
                .Append(new LayerButton(layer, () => _tool.ChangeLayer(layer), button => ShowMenu(button, layer)))
                .SetSelected(isVisible);
    }

    void ShowMenu(Element button, int layer)
    {
        var hasOffset = _tool.HasLayerOffset(layer);
        _menu.ResetMenuItems();
        _menu.AddMenuItem(hasOffset ? "Remove Offset" : "Add Offset", () => _tool.SetLayerOffset(layer, !hasOffset));
        _menu.AddMenuItem("Clear Layer", () => _tool.ClearAllSlotsOnLayer(layer), ButtonStyle.Primary);
        if (layer > 0)
            _menu.AddMenuItem("Remove Layer", () => _tool.RemoveTowerLayerUndo(layer), ButtonStyle.Danger);
        _menu.Show(button);
    }
}

namespace Editor.Cells;

/// <summary>Paints a tower on its highest visible layer, and keeps its layers for the layer bar.</summary>
sealed class PaintTowerController()
    : PaintCellsController<TowerData, TowerSlotData>(BrushEditMode.TowerMode, MouseButton.Left),
        IMenuRows
{
    /// <summary>Whether each layer of the edited tower is visible. Layers without slots exist only here.</summary>
    readonly SortedDictionary<int, bool> _layers = [];

    public IReadOnlyDictionary<int, bool> LayersState => _layers;

    /// <summary>The layer that is painted, or -1 if all are hidden.</summary>
    public int TowerActiveLayer =>
        _layers.Where(static layer => layer.Value).Select(static layer => layer.Key).LastOrDefault(-1);

    public bool IsAllActive => !_layers.ContainsValue(false);

    public IEnumerable<MenuRow> Rows =>
        [
            new(MenuKind.Object, 300, "Create Tower", menu => AddAction(new CreateTowerUndo(menu.Position)))
            {
                When = static menu => !IsOnTower(menu),
                Style = ButtonStyle.Primary,
            },
            new(MenuKind.Object, 301, "Edit Tower", menu => Edit(menu.Only<TowerData>()!)) { When = IsOnTower },
            new(MenuKind.Object, 302, "Delete Tower", menu => AddAction(new RemoveObjectUndo(menu.Objects)))
            {
                When = IsOnTower,
                Style = ButtonStyle.Danger,
            },
        ];

    protected override LevelEditorGridLayout Layout => ViewManager.EditorView.TowerGridLayout;

    public override void Initialize()
    {
        base.Initialize();
        ViewManager.AddVisibilityFilter(record =>
            record is not TowerSlotData slot || slot.OwnerId != Owner?.ID || _layers.GetValueOrDefault(slot.Layer, true)
        );
    }

    public void ShowHideAllLayers()
    {
        var isVisible = !IsAllActive;
        foreach (var layer in _layers.Keys.ToList())
            _layers[layer] = isVisible;
        AnnounceLayers();
    }

    /// <summary>Shows or hides a layer.</summary>
    public void ChangeLayer(int layer)
    {
        if (_layers.TryGetValue(layer, out var isVisible))
            _layers[layer] = !isVisible;
        AnnounceLayers();
    }

    public void AddNewLayer()
    {
        _layers[_layers.Keys.LastOrDefault(-1) + 1] = true;
        AnnounceLayers();
    }

    public bool HasLayerOffset(int layer) => OffsetOf(layer) != Vector2.Zero;

    /// <summary>Shifts a layer by half a cell, or back. This is not recorded.</summary>
    public void SetLayerOffset(int layer, bool hasOffset)
    {
        if (Owner is not { } tower || !_layers.ContainsKey(layer))
            return;
        ModelEditor.Change(tower, () => SetOffset(tower, layer, new(hasOffset ? Layout.BlockSize / 2 : 0)));
        Refresh();
    }

    public void ClearAllSlotsOnLayer(int layer) =>
        AddAction(new RemoveObjectUndo(Slots.Where(slot => slot.Layer == layer)));

    /// <summary>Removes a layer with its slots and its offset, as one step.</summary>
    public void RemoveTowerLayerUndo(int layer)
    {
        if (Owner is not { } tower || !_layers.ContainsKey(layer))
            return;
        var index = tower.LayersOffsets.FindIndex(offset => offset.LayerIndex == layer);
        var removed = tower.LayersOffsets.ElementAtOrDefault(index);
        UndoManager.Batch(() =>
        {
            ClearAllSlotsOnLayer(layer);
            AddAction(new Edit(edit => edit.Change(tower, Remove, Restore)));
        });

        void Remove()
        {
            tower.LayersOffsets.RemoveAll(offset => offset.LayerIndex == layer);
            if (Owner == tower && _layers.Remove(layer))
                AnnounceLayers();
        }

        void Restore()
        {
            if (removed != null && !tower.TryFindLayerOffset(layer, out _))
                tower.LayersOffsets.Insert(Math.Min(index, tower.LayersOffsets.Count), removed);
            if (Owner == tower && _layers.TryAdd(layer, true))
                AnnounceLayers();
        }
    }

    /// <summary>Renumbers the layers from 0 without gaps. It empties the history, whose steps name the old numbers.</summary>
    public void SortLayers()
    {
        if (Owner is not { } tower)
            return;
        UndoManager.Reset();
        var layers = _layers.ToList();
        var numbers = layers.Index().ToDictionary(static layer => layer.Item.Key, static layer => layer.Index);
        ModelEditor.Change(tower, () =>
        {
            foreach (var slot in Slots)
                slot.Layer = numbers[slot.Layer];
            tower.LayersOffsets.RemoveAll(offset => !numbers.ContainsKey(offset.LayerIndex));
            for (var i = 0; i < tower.LayersOffsets.Count; i++)
                tower.LayersOffsets[i] = tower.LayersOffsets[i] with
                {
                    LayerIndex = numbers[tower.LayersOffsets[i].LayerIndex],
                };
        });
        _layers.Clear();
        foreach (var (layer, isVisible) in layers)
            _layers[numbers[layer]] = isVisible;
        AnnounceLayers();
    }

    protected override void OnModeSet()
    {
        _layers.Clear();
        ViewManager.UpdateVisibility();
        if (Owner != null)
            Refresh();
        if (!BlockContext.GeneratorMode)
            Dispatcher.Dispatch(
                new EditorLevelLayersEvent(
                    Owner != null ? EditorLevelLayersEvent.TOWER_MODE : EditorLevelLayersEvent.LAYER_MODE
                )
            );
    }

    protected override void Refresh()
    {
        var count = _layers.Count;
        foreach (var slot in Slots)
            _layers.TryAdd(slot.Layer, true);
        if (_layers.Count > count)
            AnnounceLayers();
        PlaceGrid();
    }

    protected override TowerSlotData? SlotAt(Vector2Int cell)
    {
        var layer = TowerActiveLayer;
        return Slots.FirstOrDefault(slot => slot.Layer == layer && slot.Coord == cell);
    }

    protected override AddCellUndo? CreateCell(Vector2Int cell) =>
        TowerActiveLayer < 0
            ? null
            : new(
                new TowerSlotData
                {
                    OwnerId = Owner!.ID,
                    Layer = TowerActiveLayer,
                    Coord = cell,
                },
                BlockContext.Key,
                BlockContext.Mechanic
            );

    void AnnounceLayers()
    {
        ViewManager.UpdateVisibility();
        PlaceGrid();
        Dispatcher.Dispatch(new EditorLevelLayersEvent(EditorLevelLayersEvent.TOWER_LAYER_UPD));
    }

    /// <summary>Lays the grid over the active layer as it is drawn.</summary>
    void PlaceGrid()
    {
        var layer = Math.Max(0, TowerActiveLayer);
        Layout.Position =
            (Owner?.Position ?? default) + OffsetOf(layer) + new Vector2(0, layer * TowerSlotView.LayerRise);
    }

    Vector2 OffsetOf(int layer) =>
        Owner != null && Owner.TryFindLayerOffset(layer, out var offset) ? offset.Offset : default;

    static void SetOffset(TowerData tower, int layer, Vector2 offset)
    {
        tower.LayersOffsets.RemoveAll(other => other.LayerIndex == layer);
        tower.LayersOffsets.Add(new() { LayerIndex = layer, Offset = offset });
    }

    static bool IsOnTower(MenuContext menu) => menu.Target is TowerSlotData;
}

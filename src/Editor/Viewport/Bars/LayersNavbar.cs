namespace Editor.Viewport;

/// <summary>A layer's button, between arrows that swap it with its neighbors if it has them.</summary>
sealed class LayerButton : Row
{
    readonly ToolButton _button;

    /// <param name="swap">Called with the direction of a clicked arrow. Without it there are no arrows.</param>
    public LayerButton(int layer, Action clicked, Action<Element> openMenu, Action<int>? swap = null)
    {
        Gap = 0;
        if (swap != null && layer > 0)
            AddArrow(Icons.ArrowLeft, -1);
        _button = this.AddButton($"{layer}", clicked, ButtonStyle.Inlay);
        _button.Place = Place.Center(36);
        _button.SecondaryPressed = () => openMenu(_button);
        if (swap != null && layer < EditorLayersManager.MAX_LAYERS - 1)
            AddArrow(Icons.ArrowRight, 1);

        void AddArrow(Sprite icon, int direction) =>
            this.AddButton(
                icon,
                $"Swap layers {layer} and {layer + direction}",
                () => swap(direction),
                ButtonStyle.Flat
            ).Place = Place.Center(18);
    }

    public void SetSelected(bool isSelected) => _button.IsChosen = isSelected;

    public void SetMarked(bool isMarked) => _button.IsMarked = isMarked;
}

/// <summary>Shows, hides, swaps and clears the layers.</summary>
sealed class LayersNavbar : Navbar
{
    readonly EditorLayersManager _layers;
    readonly IUndoManager _history;
    readonly LevelModelEditor _editor;
    readonly SelectObjectsContext _selection;
    readonly ContextMenuWindow _menu;
    readonly ToolButton _all;
    readonly List<LayerButton> _buttons = [];

    public LayersNavbar(
        EditorLayout layout,
        ToolRoot root,
        EditorLayersManager layers,
        IUndoManager history,
        LevelModelEditor editor,
        SelectObjectsContext selection
    )
        : base(40)
    {
        _layers = layers;
        _history = history;
        _editor = editor;
        _selection = selection;
        _menu = new(root);
        Add(ToolText.Quiet("Layers"));
        _all = this.AddButton("All", () => layers.SetAllLayersState(!layers.AreAllVisible));
        foreach (var layer in Enumerable.Range(0, EditorLayersManager.MAX_LAYERS))
            _buttons.Add(
                this.Append(
                    new LayerButton(
                        layer,
                        () => layers.SwitchLayerState(layer),
                        button => ShowMenu(button, layer),
                        direction => Swap(layer, layer + direction)
                    )
                )
            );
        UpdateLayersStates();
        layout.Top.Add(this);
    }

    protected override void LateUpdate(float dt)
    {
        foreach (var (layer, button) in _buttons.Index())
            button.SetMarked(_selection.Any(record => record.GetLayer() == layer));
    }

    [EventHandler(EditorLevelLayersEvent.UPDATED), EventHandler(EditorLevelLayersEvent.LAYER_UPDATED)]
    void UpdateLayersStates()
    {
        foreach (var (layer, button) in _buttons.Index())
            button.SetSelected(_layers.IsVisible(layer));
        _all.Icon = _layers.AreAllVisible ? Icons.Show : Icons.ShowOff;
    }

    [EventHandler(EditorLevelLayersEvent.TOWER_MODE)]
    void HideNavbar() => this.SetVisible(false);

    [EventHandler(EditorLevelLayersEvent.LAYER_MODE)]
    void ShowNavbar() => this.SetVisible(true);

    void Swap(int a, int b)
    {
        if (_editor.IsGeneratorMode)
            return;
        _history.AddAction(
            new Edit(edit =>
            {
                var (onA, onB) = (_layers.GetObjectsFromLayer(a), _layers.GetObjectsFromLayer(b));
                onA.ForEach(record => edit.SetLayer(record, b));
                onB.ForEach(record => edit.SetLayer(record, a));
            })
        );
    }

    void ShowMenu(Element button, int layer)
    {
        if (_editor.IsGeneratorMode)
            return;
        _menu.ResetMenuItems();
        _menu.AddMenuItem(
            "Clear Layer",
            () => _history.AddAction(new RemoveObjectUndo(_layers.GetObjectsFromLayer(layer))),
            ButtonStyle.Danger
        );
        _menu.Show(button);
    }
}

/// <summary>The undo and redo buttons.</summary>
sealed class LevelEditorNavbarControl : Row
{
    readonly IUndoManager _history;
    readonly ToolButton _undo,
        _redo;

    public LevelEditorNavbarControl(ILevelEditorLocal document, IUndoManager history)
    {
        _history = history;
        Gap = ToolArt.Gap;
        _undo = this.AddButton(Icons.Undo, "Undo (Alt+Z)", document.Undo);
        _redo = this.AddButton(Icons.Redo, "Redo (Alt+Y)", document.Redo);
    }

    protected override void LateUpdate(float dt)
    {
        _undo.SetEnabled(_history.UndoAvailable);
        _redo.SetEnabled(_history.RedoAvailable);
    }
}

namespace Editor.Viewport;

/// <summary>The rows that move objects to a layer and delete them.</summary>
sealed class ObjectMenuRows(IUndoManager history) : IMenuRows
{
    int _layer;

    public IEnumerable<MenuRow> Rows =>
        [
            new(MenuKind.Selection, 400, "Move To Layer", MoveToLayer) { Field = () => LayerField(0) },
            new(MenuKind.Selection, 900, "Delete", Delete) { Style = ButtonStyle.Danger },
            new(MenuKind.Object, 600, "Move To Layer", MoveToLayer)
            {
                When = IsCurtain,
                Field = () => LayerField(_layer),
            },
            new(MenuKind.Object, 700, "Delete Curtain", Delete) { When = IsCurtain, Style = ButtonStyle.Danger },
        ];

    static bool IsCurtain(MenuContext menu) => menu.Target is CurtainData;

    Element LayerField(int layer)
    {
        _layer = layer;
        var row = new Row { Padding = new(10, 2) };
        row.AddNumber("Layer", layer, typed => _layer = typed);
        return row;
    }

    void MoveToLayer(MenuContext menu)
    {
        if (_layer is >= 0 and < EditorLayersManager.MAX_LAYERS)
            history.AddAction(new MoveToLayerSelectedObjectDataUndo(menu.Objects, _layer));
    }

    void Delete(MenuContext menu) => history.AddAction(new RemoveObjectUndo(menu.Objects));
}

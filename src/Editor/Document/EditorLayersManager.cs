namespace Editor.Document;

/// <summary>Keeps which layers are shown. This is an editing aid and is not saved.</summary>
sealed class EditorLayersManager(LevelModelEditor editor, EventDispatcher dispatcher)
{
    public const int MAX_LAYERS = 8;

    readonly bool[] _isHidden = new bool[MAX_LAYERS];

    public bool AreAllVisible => !_isHidden.Contains(true);

    /// <summary>Layers beyond the editor's eight are always shown.</summary>
    public bool IsVisible(int layer) => !_isHidden.ElementAtOrDefault(layer);

    /// <summary>Returns the layer on which new objects go, or -1 if all are hidden.</summary>
    public int GetTopActiveLayer() => Array.LastIndexOf(_isHidden, false);

    /// <summary>Returns a layer's containers, generators, figure generators and curtains.</summary>
    public List<ObjectData> GetObjectsFromLayer(int layer)
    {
        var level = editor.LevelData;
        List<ObjectData> all = [.. level.CellBlocks, .. level.Generators, .. level.FigureGenerators, .. level.Curtains];
        return all.FindAll(record => record.GetLayer() == layer);
    }

    public void SwitchLayerState(int layer)
    {
        _isHidden[layer] = !_isHidden[layer];
        dispatcher.Dispatch(new EditorLevelLayersEvent(EditorLevelLayersEvent.LAYER_UPDATED, layer));
    }

    public void SetAllLayersState(bool isVisible)
    {
        Array.Fill(_isHidden, !isVisible);
        dispatcher.Dispatch(new EditorLevelLayersEvent(EditorLevelLayersEvent.UPDATED));
    }

    public void ActivateNextTopLayer() => Step(fromTop: true, show: true);

    public void DeactivateNextTopLayer() => Step(fromTop: true, show: false);

    public void ActivateNextDownLayer() => Step(fromTop: false, show: true);

    public void DeactivateNextDownLayer() => Step(fromTop: false, show: false);

    /// <summary>Switches the outermost layer whose inner neighbor is visible, so that one always stays.</summary>
    void Step(bool fromTop, bool show)
    {
        for (var i = 0; i < MAX_LAYERS - 1; i++)
        {
            var layer = fromTop ? MAX_LAYERS - 1 - i : i;
            if (IsVisible(layer) == show || !IsVisible(fromTop ? layer - 1 : layer + 1))
                continue;
            SwitchLayerState(layer);
            return;
        }
    }

    [EventHandler(LevelEditorSettingsEvent.UPDATED)]
    void LevelSettingsUpdated() => SetAllLayersState(true);
}

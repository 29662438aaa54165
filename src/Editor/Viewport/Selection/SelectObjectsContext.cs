using System.Collections;

namespace Editor.Viewport;

/// <summary>The objects that the container tool has selected, in the order in which they were picked.</summary>
sealed class SelectObjectsContext : IReadOnlyList<ObjectData>
{
    readonly List<ObjectData> _items = [];

    public SelectObjectsContext(LevelModelEditor editor)
    {
        editor.OnLevelLoaded += ClearSelection;
        editor.RecordChanged += record =>
        {
            if (record is ObjectData item && !editor.Records.Contains(item))
                RemoveSelection(item);
        };
    }

    public int Count => _items.Count;

    public ObjectData this[int index] => _items[index];

    public bool IsSelected(ObjectData record) => _items.Contains(record);

    /// <summary>Selects an object, or deselects it if it is selected.</summary>
    public void AddSelection(ObjectData record)
    {
        if (!_items.Remove(record))
            _items.Add(record);
    }

    public void RemoveSelection(ObjectData record) => _items.Remove(record);

    public void ClearSelection() => _items.Clear();

    public IEnumerator<ObjectData> GetEnumerator() => _items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

namespace Engine.Graphics;

/// <summary>A column of equal rows, one for each thing in a list. Rows are made once and filled anew.</summary>
public sealed class RowList<TItem, TRow> : Column where TRow : Element
{
    readonly Func<TRow> _make;
    readonly Action<TRow, TItem> _fill;
    readonly List<TRow> _rows = [];

    public RowList(Func<TRow> make, Action<TRow, TItem> fill)
    {
        (_make, _fill) = (make, fill);
        (Align, Gap) = (Align.Stretch, 20);
    }

    public IReadOnlyList<TRow> Rows => _rows;

    public void Show(IReadOnlyCollection<TItem> items)
    {
        while (_rows.Count < items.Count)
        {
            var row = _make();
            _rows.Add(row);
            Add(row);
        }
        var used = 0;
        foreach (var item in items) _fill(_rows[used++], item);
        for (var i = 0; i < _rows.Count; i++) _rows[i].Object.IsActiveSelf = i < used;
    }
}

namespace Editor.Windows;

abstract class ScrollItem<T>
{
    public T? Model { get; private set; }

    public virtual void Clear() => Model = default;

    public virtual void Bind(T model) => Model = model;

    public abstract Element GetElement();
}

/// <summary>Fills a scroll area with items, which it reuses. Long lists of equal rows are better off in a <see cref="RecyclingList{TRow}"/>.</summary>
abstract class ScrollContainer<TItem, TModel>(ScrollArea scrollView)
    where TItem : ScrollItem<TModel>, new()
{
    readonly Stack<TItem> _stackItems = new();
    readonly List<TItem> _activeItems = [];

    public TItem AddItem(TModel model)
    {
        if (!_stackItems.TryPop(out var item))
        {
            item = new();
            InitializeItem(item);
        }
        item.Bind(model);
        scrollView.Content.Append(item.GetElement()).SetVisible(true);
        _activeItems.Add(item);
        return item;
    }

    public void ClearAll()
    {
        foreach (var item in _activeItems)
        {
            ClearItem(item);
            item.GetElement().SetVisible(false);
            _stackItems.Push(item);
        }
        _activeItems.Clear();
    }

    protected virtual void ClearItem(TItem item) => item.Clear();

    /// <summary>Called once for each new item, before its first use.</summary>
    protected abstract void InitializeItem(TItem item);
}

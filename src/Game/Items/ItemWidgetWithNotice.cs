namespace Game.Items;

/// <summary>An item counter that shows a short notice when it is clicked.</summary>
public class ItemWidgetWithNotice : ItemWidget
{
    [Inject]
    protected readonly NoticeController NoticeController = null!;

    [Inject]
    protected readonly UITutorialLocker TutorialLocker = null!;

    readonly string _text;
    readonly string? _emptyText;

    /// <param name="text">The key of the notice.</param>
    /// <param name="emptyText">The key that replaces it while the player has none of the item.</param>
    public ItemWidgetWithNotice(ItemReference item, string text, string? emptyText = null)
        : base(item)
    {
        _text = text;
        _emptyText = emptyText;
        Clicked = ShowNotice;
    }

    public void ShowNotice()
    {
        if (!TutorialLocker.Check())
            OnShowNotice();
    }

    protected virtual void OnShowNotice()
    {
        var hasAny = ItemManager?.Has(new ConsumablePack(Item, 1)) == true;
        NoticeController.Show(new TextNoticeModel(hasAny || string.IsNullOrEmpty(_emptyText) ? _text : _emptyText));
    }
}

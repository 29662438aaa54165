namespace Game.Economy.Bank;

/// <summary>Entries that are shown together.</summary>
sealed record BankGroupModel(string ID, BankItemType Type, TemplateReference? View, IReadOnlyList<IBankItemModel> Items)
    : IBankItemModel,
        IBankItemFocusModel
{
    public int Priority => Items.Max(item => item.Priority);

    public bool NeedsFocus
    {
        get => Focusable.Exists(item => item.NeedsFocus);
        set => Focusable.ForEach(item => item.NeedsFocus = value);
    }

    List<IBankItemFocusModel> Focusable => [.. Items.OfType<IBankItemFocusModel>()];

    public bool IsActive() => true;

    public void ClearFocus() => Focusable.ForEach(item => item.ClearFocus());
}

/// <summary>Stacks the cards of a group closely.</summary>
sealed class BankGroupItemView : ListViewComponent<BankGroupModel>, IBankItemView
{
    readonly BankItemListView _listView = new(nameof(BankBundleView), new Column { Gap = 4 });

    public IBankModel? Bank
    {
        get;
        set
        {
            field = value;
            Members.ForEach(member => member.Bank = value);
        }
    }

    List<IBankItemView> Members => [.. _listView.ActiveInstances<IBankItemView>()];

    public void Conceal() => Members.ForEach(member => member.Conceal());

    public void Show(bool instant) => Members.ForEach(member => member.Show(instant));

    protected override Element Build() => _listView;

    protected override Task OnInitializeAsync(CancellationToken ct)
    {
        Object.IsActiveSelf = Model.Items.Count > 0;
        return _listView.Spawn(Model.Items, ct);
    }
}

namespace Game.Economy.Bank;

/// <param name="processors">Produces the current entries.</param>
public sealed class BankWindowModel(
    string id,
    string segment,
    string source,
    BankOption option,
    Func<IReadOnlyList<IBankItemModel>> processors
) : WindowModel, IBankModel, IBankLifecycle
{
    /// <summary>Raised after the entries were rebuilt.</summary>
    public event Action? OnRefresh;

    public string ID => id;
    public string Segment => segment;
    public string Source => source;
    public BankOption Option => option;
    public IReadOnlyList<IBankItemModel> Items { get; private set; } = [];

    public BankResult Result
    {
        get;
        set => field = value < field ? value : field;
    } = BankResult.Unknown;

    public void Initialize()
    {
        Items = processors();
        SetMutexes(true);
    }

    public void Refresh()
    {
        SetMutexes(false);
        Initialize();
        OnRefresh?.Invoke();
    }

    protected override void OnDispose()
    {
        OnRefresh = null;
        SetMutexes(false);
    }

    void SetMutexes(bool value) =>
        Log.Guard(() =>
        {
            foreach (var item in Items.OfType<IBankItemMutexModel>())
                item.SetMutex(value);
        });
}

namespace Game.Economy.Bank;

/// <summary>Opens one shop at a time and routes each purchase to the processor of its entry.</summary>
sealed class BankManager(
    PurchaseProxy purchases,
    InventoryManager inventory,
    BankRepository repository,
    BankTracker tracker,
    RequirementChecker checker,
    WindowManager windows,
    EventDispatcher dispatcher
) : IBankManager, IInventoryHandler
{
    [Inject]
    readonly List<IBankProcessor> _processors = [];

    [Inject]
    readonly IBankOfferMediator _offerMediator = null!;

    BankWindowModel? _lifecycle;

    public bool IsAvailable => purchases.IsAvailable;
    public bool IsUnlocked =>
        IsAvailable && repository.Get(BankConfig.DEFAULT) is { Active: true } bank && checker.Check(bank.Requirements);

    string IInventoryHandler.ID => TransactionSource.BANK;
    int IInventoryHandler.Priority => int.MinValue;

    public IUILifecycle? Show(string source, BankReason reason, BankOption? options = null) =>
        Show(BankConfig.DEFAULT, source, reason, options);

    public IUILifecycle? Show(string bankID, string source, BankReason reason, BankOption? options = null) =>
        repository.Get(bankID) is { } config
            ? Open(config, new(source, reason, options))
            : Refuse($"with ID: {bankID} - doesn't exist!");

    public IUILifecycle? Show(ItemReference reference, string source, BankReason reason, BankOption? options = null) =>
        repository.Get(reference) is { } config
            ? Open(config, new(source, reason, options))
            : Refuse($"with reference: {reference.AssetName} - doesn't exist!");

    public void Hide()
    {
        if (_lifecycle != null)
            windows.Hide(_lifecycle);
    }

    public async Task<BankResult> Purchase(IBankModel bank, IBankItemModel item)
    {
        if (!IsAvailable)
            return BankResult.Cancel;
        tracker.Track(BankTracker.PurchaseAction, bank, item);
        var processor = _processors.Find(processor => processor.CanProcess(item))
            ?? throw new InvalidOperationException($"[Bank] No processor accepts the entry {item.ID}");
        var purchase = await processor.Process(item, bank.Segment, TransactionSource.BANK);
        tracker.Track(
            $"{BankTracker.PurchaseAction}_{purchase.Result}".ToLowerInvariant(),
            bank,
            item,
            purchase.Result == BankResult.Success ? purchase.Payload : null,
            purchase.Platform,
            purchase.FailureReason
        );
        _lifecycle?.Result = purchase.Result;
        if (_lifecycle?.Option.HasOption(BankOption.AutoClose) == true)
            Hide();
        return purchase.Result;
    }

    public void Register(IBankProcessor processor) => _processors.Add(processor);

    public void Unregister(IBankProcessor processor) => _processors.Remove(processor);

    // The shop has no state of its own to update.
    bool IInventoryHandler.Handle(Purchase purchase) => purchase.Source == TransactionSource.BANK;

    static IUILifecycle? Refuse(string reason)
    {
        Log.Error($"[Bank] Can't open bank {reason}");
        return null;
    }

    IUILifecycle? Open(BankConfig config, BankParams request)
    {
        if (!IsAvailable)
            return null;
        if (_lifecycle != null)
            return _lifecycle;
        if (!config.Active)
            return Refuse($"{config.ID} - disabled!");
        if (!checker.Check(config.Requirements))
            return Refuse($"{config.ID} - requirements!");
        if (
            Device.IsNetworkReachable && _offerMediator.TryProduceOffer($"Bank{request.Reason}", request, out var offer)
        )
            return offer;
        if (config.Segments.Count == 0)
            return Refuse($"{config.ID} - no segments!");

        var segment = config.Segments.FirstOrDefault(s => checker.Check(s.Requirements)) ?? config.Segments[^1];
        var items = config.Items.Where(item => segment.Items.Contains(item.ID)).ToList();
        var model = new BankWindowModel(config.ID, segment.ID, request.Source, request.Option ?? config.Options, () =>
            [.. _processors.SelectMany(processor => processor.Generate(items))]
        );
        model.Initialize();
        Observe(model).Forget();
        return windows.Show(model);
    }

    async Task Observe(BankWindowModel model)
    {
        _lifecycle = model;
        try
        {
            await model.ShowCompletion;
            tracker.Track("bank_show", model);
            tracker.ShopOpened(model);
            await model.HideInitiation;
            tracker.Track("bank_hide", model);
        }
        finally
        {
            _lifecycle = null;
        }
    }

    [EventHandler(SetupEvent.SUCCESS)]
    void OnSetupStep()
    {
        if (inventory.IsReady)
            inventory.AddHandler(this);
    }

    [EventHandler(BankEvent.REFRESH)]
    void OnRefresh() => _lifecycle?.Refresh();

    [EventHandler(PurchaseEvent.AVAILABILITY_CHANGED)]
    void OnAvailabilityChanged()
    {
        if (!IsAvailable)
            Hide();
        dispatcher.Dispatch(new SignalEvent(BankEvent.AVAILABILITY_CHANGED));
    }
}

namespace Game.Economy.Purchasing;

/// <summary>Gathers the products that the store does not know yet and asks for them in one batch at a time.</summary>
sealed class ProductFetcher(IBilling billing, PurchasingSettings settings, InventoryManager inventory)
{
    /// <summary>The milliseconds after which failed products are asked for again.</summary>
    public const long FETCHTIME = 600_000;

    readonly Dictionary<string, (ProductDefinition Product, TaskCompletionSource<bool> Result)> _queue = [],
        _inFlight = [];
    readonly List<Product> _fails = [];
    long _lastFetchTime;

    /// <summary>Whether the store has answered the initialization and can be asked what it knows.</summary>
    public bool IsConnected { get; set; }

    public ProductDefinition Define(IProduct product) => new(settings.ConvertToStoreID(product.ID), product.USD);

    public StoreProduct? Find(IProduct? product) =>
        IsConnected && product != null ? billing.Find(Define(product)) : null;

    public async Task<bool> Fetch(IEnumerable<Product> products) =>
        (await Task.WhenAll(products.Select(Fetch))).All(isKnown => isKnown);

    /// <summary>Sends the next batch if one is due. Call it once per frame while billing is available.</summary>
    public void Update()
    {
        if (_fails.Count > 0 && Math.Abs(TimeMachine.NowUnixMilliseconds() - _lastFetchTime) > FETCHTIME)
            QueueFails();
        if (_queue.Count > 0 && _inFlight.Count == 0)
            SendBatch().Forget();
    }

    async Task<bool> Fetch(Product product)
    {
        if (Find(product) == null && !await Enqueue(product))
        {
            _fails.Add(product);
            return false;
        }
        inventory.AddProduct(product);
        return true;
    }

    Task<bool> Enqueue(Product product)
    {
        if (!_inFlight.TryGetValue(product.ID, out var entry) && !_queue.TryGetValue(product.ID, out entry))
        {
            entry = (Define(product), new());
            _queue.Add(product.ID, entry);
        }
        return entry.Result.Task;
    }

    void QueueFails()
    {
        Product[] fails = [.. _fails.Distinct()];
        _fails.Clear();
        Fetch(fails).Forget();
    }

    async Task SendBatch()
    {
        _lastFetchTime = TimeMachine.NowUnixMilliseconds();
        QueueFails();
        foreach (var (id, entry) in _queue)
            _inFlight.Add(id, entry);
        _queue.Clear();
        Log.Info($"[Purchase] Fetch Products\n{string.Join('\n', _inFlight.Keys)}");

        var batch = _inFlight.Values.ToList();
        var error = await billing.Fetch([.. batch.Select(entry => entry.Product)]);
        if (error == null)
            Log.Info("[Purchase] Fetch Success!");
        else
            Log.Warning($"[Purchase] Fetch Failure: {error.Reason} - {error.Message}");
        _inFlight.Clear();
        foreach (var entry in batch)
            entry.Result.SetResult(error == null);
    }
}

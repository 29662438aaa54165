using System.Diagnostics.CodeAnalysis;

namespace Game.Economy.Offers;

/// <summary>The registry of the offers that the game can run: those of the catalogue and those of campaigns.</summary>
public sealed class OfferManager(
    IProfileManager profiles,
    OfferCatalog catalog,
    OfferFactory factory,
    OfferAvailabilityExperienceSettings experience,
    Loop loop
) : ICheatProvider
{
    /// <summary>In the order in which equal priorities are asked. The next registration reuses a free place.</summary>
    readonly List<(string ID, OfferController Controller)?> _places = [];

    readonly Stack<int> _freePlaces = [];
    readonly List<QueuedOffer> _queue = [];

    [Inject]
    readonly IRemoteConfigRepository _repository = null!;

    [Inject]
    readonly IPlatform _platform = null!;

    bool _ready;

    public IReadOnlyList<OfferController> Controllers { get; private set; } = [];

    /// <summary>The offers that are running.</summary>
    public IEnumerable<OfferModel> Models => Controllers.Select(controller => controller.Model).OfType<OfferModel>();

    public OfferProfile Profile => profiles.Get<OfferProfile>();

    int ICheatProvider.Priority => 7;
    IEnumerable<CheatList> ICheatProvider.Cheats => [OfferCheats.Build(this)];

    /// <summary>Registers an offer under its reference.</summary>
    public Task<bool> Register(OfferConfig? config, OfferParams? parameters = null) =>
        Register(config?.Reference.ToString() ?? "", config, parameters);

    /// <summary>Registers an offer and resumes its unfinished run. During start-up this waits for the first state.</summary>
    /// <returns>Whether a controller was created.</returns>
    public Task<bool> Register(string id, OfferConfig? config, OfferParams? parameters = null)
    {
        if (config == null)
            return Task.FromResult(false);
        if (_ready)
            return Task.FromResult(Add(id, config, parameters));
        if (_queue.Exists(queued => queued.ID == id))
        {
            Log.Warning($"{Describe(id, config)} is already queued to register!");
            return Task.FromResult(false);
        }
        Log.Info($"{Describe(id, config)} is queued to register!");
        _queue.Add(new(id, config, parameters, new()));
        return _queue[^1].Result.Task;
    }

    public void Unregister(OfferConfig config) => Unregister(config.Reference.ToString());

    /// <summary>Stops an offer without ending it. Its next registration resumes it.</summary>
    public void Unregister(string id)
    {
        if (_queue.Find(queued => queued.ID == id) is { } waiting)
        {
            _queue.Remove(waiting);
            waiting.Result.SetResult(false);
        }
        if (Find(id) is not { } controller)
            return;
        var index = _places.FindIndex(place => place?.ID == id);
        _freePlaces.Push(index);
        SetPlace(index, null);
        controller.Dispose();
    }

    /// <summary>Ends the running offer that is registered under an ID, if there is one.</summary>
    public void Fulfill(string id, OfferStatus status, string source) => Find(id)?.Model?.Fulfill(status, source);

    /// <summary>Asks the offers, by priority, to appear for a context. Returns whether one accepted.</summary>
    public bool TryProduce(string context) => TryProduce(context, out _);

    /// <inheritdoc cref="TryProduce(string)"/>
    public bool TryProduce(string context, [NotNullWhen(true)] out OfferController? accepted)
    {
        accepted = Controllers
            .OrderBy(controller => controller.Config.Settings.Priority)
            .FirstOrDefault(controller => controller.IsAccessible && controller.TryProduce(context));
        return accepted != null;
    }

    public bool TryGetController(OfferReference? reference, [NotNullWhen(true)] out OfferController? controller)
    {
        controller = reference.IsReferenceValid()
            ? Controllers.FirstOrDefault(other => other.Config.Reference == reference)
            : null;
        return controller != null;
    }

    /// <summary>Returns the first running offer of a class that passes a test.</summary>
    public T? GetModel<T>(Func<T, bool>? predicate = null)
        where T : OfferModel => Models.OfType<T>().FirstOrDefault(model => predicate?.Invoke(model) != false);

    public bool TryGetModel<T>(Func<T, bool>? predicate, [NotNullWhen(true)] out T? model)
        where T : OfferModel
    {
        model = GetModel(predicate);
        return model != null;
    }

    /// <summary>Finds the running offer that is registered under an ID.</summary>
    public bool TryGet<T>(string id, [NotNullWhen(true)] out T? offer)
        where T : OfferModel
    {
        offer = Find(id)?.Model as T;
        return offer != null;
    }

    public bool TryGetOffer<T>(OfferReference? reference, [NotNullWhen(true)] out T? offer)
        where T : OfferModel => TryGetModel(model => model.Config.Reference == reference, out offer);

    static string Describe(string id, OfferConfig config) =>
        $"[Offer] ({id}) {(string.IsNullOrWhiteSpace(config.Name) ? "unknown" : config.Name)} ({config.Reference})";

    OfferController? Find(string id)
    {
        foreach (var place in _places)
            if (place?.ID == id)
                return place.Value.Controller;
        return null;
    }

    List<(string ID, OfferController Controller)> Registered() => [.. _places.OfType<(string, OfferController)>()];

    void SetPlace(int index, (string, OfferController)? place)
    {
        if (index == _places.Count)
            _places.Add(place);
        else
            _places[index] = place;
        Controllers = Registered().ConvertAll(registered => registered.Controller);
    }

    bool Add(string id, OfferConfig config, OfferParams? parameters)
    {
        if (Find(id) != null)
        {
            Log.Warning($"{Describe(id, config)} is already registered!");
            return false;
        }
        Log.Info($"{Describe(id, config)} is registered!");
        try
        {
            if (TryAlterConfig(config))
                config.Apply();
            var controller = factory.Create(config, parameters);
            SetPlace(_freePlaces.TryPop(out var free) ? free : _places.Count, (id, controller));
            controller.Initialize();
            return true;
        }
        catch (Exception ex)
        {
            JsonFailure.LogRefusal($"[Offer] Can not create {id}", ex.GetBaseException());
            Unregister(id);
            return false;
        }
    }

    bool TryAlterConfig(OfferConfig config) =>
        config.Alter(
            _repository.Get<OfferTiming>(config.RemoteKey("timing")),
            _repository.Get<OfferSettings>(config.RemoteKey("settings")),
            _repository.Get<OfferBalance>(config.RemoteKey("balance")),
            _repository.Get<OfferVisual>(config.RemoteKey("visual"))
        );

    async Task Reregister(string id, OfferController controller)
    {
        await loop.Until(() => controller.Model?.Mutex != true);
        if (Find(id) != controller)
            return;
        Unregister(id);
        controller.Config.Apply();
        Add(id, controller.Config, controller.Params);
    }

    async Task UnregisterWhenAvailable(OfferConfig config)
    {
        await loop.Until(() => Find(config.Reference.ToString())?.Model?.Mutex != true);
        if (!experience.IsEnabled(config.Reference))
            Unregister(config);
    }

    // Runs early: the start's trigger needs the offers bound, and pending rewards need the offers' own items.
    [EventHandler(GameStateEvent.CHANGED, priority: -2)]
    void Initialize(Type? prevState)
    {
        if (prevState != typeof(InitState))
            return;
        _ready = true;
        OnOfferAvailabilityUpdated();
        var queued = _queue.ToArray();
        _queue.Clear();
        foreach (var (id, config, parameters, result) in queued)
            result.SetResult(Add(id, config, parameters));
    }

    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate()
    {
        foreach (var (id, controller) in Registered().FindAll(place => TryAlterConfig(place.Controller.Config)))
            Reregister(id, controller).Forget();
    }

    [ExperienceUpdateHandler(OfferAvailabilityExperienceKey.KEY)]
    void OnOfferAvailabilityUpdated()
    {
        if (!_ready)
            return;
        foreach (var config in catalog.Offers)
        {
            var id = config.Reference.ToString();
            if (!experience.IsEnabled(config.Reference))
                UnregisterWhenAvailable(config).Forget();
            else if (Find(id) == null)
                Add(id, config, null);
        }
    }

    /// <summary>Reads the catalogue while the start waits for the profile.</summary>
    [EventHandler(ApplicationEventSignal.STARTUP)]
    void ReadCatalog() => _platform.Background(() => catalog.Offers).Forget();

    [EventHandler(ApplicationEventSignal.STARTED)]
    void Cleanup() => Profile.Clean(Models.Select(model => model.Record));

    [EventHandler(ApplicationEventSignal.RESTART)]
    void Restart()
    {
        // Backwards, so that the next registrations take the places in their order.
        foreach (var (id, _) in Enumerable.Reverse(Registered()))
            Unregister(id);
        _ready = false;
    }

    sealed record QueuedOffer(string ID, OfferConfig Config, OfferParams? Params, TaskCompletionSource<bool> Result);
}

public sealed class OfferFactory(DependencyContainer project)
{
    public OfferController Create(OfferConfig config, OfferParams? parameters) =>
        (OfferController)project.Create(config.Settings.ControllerType, config, parameters ?? OfferParams.DEFAULT);

    public OfferModel Create(OfferConfig config, OfferRecord record, OfferParams? parameters) =>
        (OfferModel)project.Create(config.ModelType, config, record, parameters ?? OfferParams.DEFAULT);
}

using Game.Ports;
using Game.Services.Campaigns.Loading;
using Game.Services.Kestrane;

namespace Game.Services.Campaigns;

/// <summary>Loads the manifest's campaigns of one kind and runs their models until they end.</summary>
public abstract partial class ContentManager<TConfig, TRecord> : ILiveCampaigns
    where TConfig : ContentConfig
    where TRecord : ContentRecord
{
    // A model stays here until its content is released.
    readonly List<IContentModel> _models = [];
    readonly HashSet<IContentModel> _retiringModels = [];

    [Inject]
    readonly EventDispatcher _dispatcher = null!;

    [Inject]
    readonly ContentAvailabilityExperienceSettings _availability = null!;

    [Inject]
    readonly Loop _loop = null!;

    IEnumerable<IHoldable> ILiveCampaigns.LiveModels => GetModels<IContentModel>();

    [Inject]
    protected KestraneManager KestraneManager { get; private set; } = null!;

    protected abstract ContentSettings Settings { get; }
    protected abstract ContentLoader Loader { get; }
    protected abstract ContentProfile<TRecord> Profile { get; }

    /// <summary>The campaigns of this kind in the current manifest.</summary>
    protected abstract IEnumerable<Campaign> Campaigns { get; }

    /// <summary>Returns the first matching model that is running, or <c>null</c>.</summary>
    public T? GetModel<T>(Func<T, bool>? predicate = null)
        where T : class => LiveModels(predicate).FirstOrDefault();

    /// <summary>Returns the matching models that are running, in the order in which they started.</summary>
    public List<T> GetModels<T>(Func<T, bool>? predicate = null)
        where T : class => [.. LiveModels(predicate)];

    /// <summary>Returns whether the player's experience allows a campaign type.</summary>
    public bool IsAvailable(string type) => _availability.Config.IsAvailable(type);

    public IEnumerable<Campaign> GetAvailableCampaigns() => Campaigns.Where(campaign => IsAvailable(campaign.Type));

    /// <summary>Returns the download progress of the first matching campaign in percent, or 0.</summary>
    public int GetLoadingProgress(Func<Campaign, bool> predicate) =>
        Loader.TryGetProgress(GetAvailableCampaigns().FirstOrDefault(predicate), out var progress)
            ? (int)(progress * 100)
            : 0;

    [EventHandler(ManifestEventSignal.UPDATE)]
    public void LoadAvailableCampaigns()
    {
        StopUntimely();
        foreach (var campaign in GetAvailableCampaigns().ToList())
            Load(campaign);
    }

    protected abstract void TrackStep(string step, Campaign campaign);

    protected abstract void Log(string message);

    protected abstract void LogWarning(string message);

    IEnumerable<T> LiveModels<T>(Func<T, bool>? predicate) =>
        _models
            .Where(model => !model.IsDispose && !_retiringModels.Contains(model))
            .OfType<T>()
            .Where(model => predicate?.Invoke(model) ?? true);

    void Load(Campaign campaign)
    {
        if (FindFault(campaign) is { } fault)
        {
            Engine.Log.Error($"[{Loader.Type}] {campaign.Key} - Loading skipped: {fault}");
            return;
        }
        var generation = Settings.GetGeneration(campaign.Type);
        if (generation < 0)
            LogWarning($"{campaign.ID} - {campaign.Type} isn't supported!");
        else if (generation == campaign.Generation)
            Process(campaign, KestraneManager.Manifest.CdnUrls).Forget();
        else
        {
            LogWarning(
                $"Generation {campaign.Generation} of {campaign.Type} isn't supported! "
                    + $"Required generation is {generation}"
            );
            Loader.Erase(campaign).Forget();
        }
    }

    static string? FindFault(Campaign campaign) =>
        string.IsNullOrEmpty(campaign.ID) ? "the campaign has no id"
        : !campaign.HasDistribution ? "the campaign has no distribution"
        : !PlainName.IsValid(campaign.Type) ? $"the type '{campaign.Type}' is not a plain name"
        : !PlainName.IsValid(campaign.Content) ? $"the bundle id '{campaign.Content}' is not a plain name"
        : campaign.Distribution.Validate();

    [ExperienceUpdateHandler(ContentAvailabilityExperienceKey.KEY)]
    void OnExperienceConfigUpdated()
    {
        Stop(campaign => !IsAvailable(campaign.Type));
        LoadAvailableCampaigns();
    }

    /// <summary>Stops what began on a clock that was ahead. It would keep out earlier campaigns with the same content.</summary>
    void StopUntimely()
    {
        // A clock far behind gets an empty manifest, and may keep what it has.
        if (Campaigns.Select(campaign => campaign.ID).ToHashSet() is { Count: > 0 } listed)
            Stop(campaign =>
                campaign.Distribution.From > TimeMachine.NowUnixSeconds() && !listed.Contains(campaign.ID)
            );
    }

    /// <summary>Stops campaigns without completing them.</summary>
    void Stop(Predicate<Campaign> predicate)
    {
        _queue.FindAll(pass => predicate(pass.Campaign)).ForEach(pass => pass.Cancel());
        _models.FindAll(model => predicate(model.Campaign)).ForEach(model => model.Destroy());
    }

    [EventHandler(ApplicationEventSignal.RESTART)]
    void Restart()
    {
        foreach (var pass in _queue.ToList())
            pass.Cancel();
        foreach (var model in _models.ToList())
        {
            _retiringModels.Add(model);
            model.DropHolds();
            model.Destroy();
        }
    }

    [EventHandler(ProfileEventSignal.LOADED)]
    void OnProfileLoaded() => Profile.Clean();

    /// <summary>Runs a model's life cycle.</summary>
    /// <param name="loaded">The listing that was loaded. The model's own may get another version later.</param>
    async Task Process(IContentModel model, Campaign loaded)
    {
        _models.Add(model);
        try
        {
            await model.Initiation;
            Announce(ContentEvent.ACTIVATED, model, $"Initiated with status: {model.Status}!");
            await model.Completion;
            Announce(ContentEvent.COMPLETED, model, $"Completed with status: {model.Status}!");
            await AcknowledgeEnd(model.Campaign);
        }
        finally
        {
            await Retire(model, loaded);
        }
    }

    async Task Retire(IContentModel model, Campaign loaded)
    {
        _retiringModels.Add(model);
        var purgeCache = model.IsArchaic || model.IsCompleted && !model.IsEternal;
        try
        {
            await model.Dispose();
        }
        finally
        {
            Engine.Log.Guard(() => Loader.Release(loaded, purgeCache));
            await EndOfNextFrame();
            _models.Remove(model);
            _retiringModels.Remove(model);
            Announce(ContentEvent.DESTROYED, model, "DESTROYED");
            KestraneManager.Push();
        }
    }

    void Announce(string type, IContentModel model, string message)
    {
        Log($"{model.ID} (v{model.Version}) - {message}");
        _dispatcher.Dispatch(new ContentEvent(type, model));
    }

    async Task EndOfNextFrame()
    {
        await _loop.NextFrame();
        await _loop.EndOfFrame();
    }
}

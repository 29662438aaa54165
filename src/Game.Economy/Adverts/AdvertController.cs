using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>Builds the placements of one game state, and builds them anew when the configuration changes.</summary>
sealed class AdvertController(
    DependencyContainer container,
    AdvertRepository repository,
    AdvertManager manager,
    IAdvertProvider provider,
    AdvertTracker tracker,
    RequirementChecker checker
) : IInitialize, ITick, IDisposable
{
    readonly List<AdvertPlacement> _placements = [];
    bool _isStale;

    public void Initialize()
    {
        repository.Updated += OnRepositoryUpdated;
        RebuildPlacements();
    }

    public void Tick(float dt)
    {
        RebuildIfStale();
        for (var i = 0; i < _placements.Count; i++)
            _placements[i].Tick();
    }

    public void Dispose()
    {
        repository.Updated -= OnRepositoryUpdated;
        DisposePlacements();
    }

    void OnRepositoryUpdated()
    {
        Log.Info("[Advert] Repository config changed, rebuilding placements");
        _isStale = true;
        RebuildIfStale();
    }

    /// <summary>Waits for a running advert, because disposing its placement would lose the reward.</summary>
    void RebuildIfStale()
    {
        if (!_isStale || provider.IsBusy)
            return;
        _isStale = false;
        RebuildPlacements();
    }

    void RebuildPlacements()
    {
        DisposePlacements();
        if (!repository.Enabled)
        {
            Log.Warning("[Advert] DISABLED!");
            return;
        }
        if (repository.Refresh() is not { } config)
        {
            Log.Error(AdvertRepository.NoConfigError);
            return;
        }
        SetupAdUnits(config);
        tracker.SetSegment(config.ID);
        if (config.Placements == null)
        {
            Log.Error("[Advert] AdvertConfig has no placements!");
            return;
        }
        foreach (
            var entry in config.Placements.Where(entry => entry != null && checker.Check(entry.ProduceRequirements))
        )
        {
            var placement = (AdvertPlacement)container.Create(entry.PlacementType, config.ID ?? "", entry);
            _placements.Add(placement);
            manager.Register(placement);
        }
        _placements.ForEach(placement => placement.Initialize());
        Log.Info($"[Advert] Rebuilt placements count: {_placements.Count}");
    }

    void SetupAdUnits(AdvertConfig config)
    {
        if (!repository.TryMarkAdUnitsSetupRequired(config))
        {
            Log.Info($"[Advert] Ad units setup skipped: config={config.ID}");
            return;
        }
        SetupAdUnits(config, AdvertType.Rewarded);
        SetupAdUnits(config, AdvertType.Interstitial);
        provider.Setup(AdvertType.Banner, config.BannerAdUnit);
    }

    void SetupAdUnits(AdvertConfig config, AdvertType type)
    {
        var primary = config.GetAdUnit(type);
        provider.Setup(type, primary);
        Log.Info($"[Advert] Setup {type} primary ad unit: id={primary.ID}, name={primary.Name}");
        if (!config.TryGetSecondaryAdUnit(type, out var secondary))
        {
            Log.Info($"[Advert] Setup {type} secondary ad unit: not configured");
            return;
        }
        provider.Setup(type, secondary);
        Log.Info($"[Advert] Setup {type} secondary ad unit: id={secondary.ID}, name={secondary.Name}");
    }

    void DisposePlacements()
    {
        if (_placements.Count == 0)
            return;
        Log.Info($"[Advert] Dispose old placements count: {_placements.Count}");
        foreach (var placement in _placements)
        {
            placement.Dispose();
            manager.Unregister(placement);
        }
        _placements.Clear();
    }
}

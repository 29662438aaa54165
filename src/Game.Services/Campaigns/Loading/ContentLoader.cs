using Game.Services.Kestrane;

namespace Game.Services.Campaigns.Loading;

/// <summary>Downloads, caches and releases the catalogues, bundles and configurations of one kind of campaign.</summary>
public abstract partial class ContentLoader
{
    const int CatalogAttempts = 3;

    // These are keyed by Campaign.Key. Resolved servers and bundle failures are kept until the next start.
    readonly Dictionary<string, ContentLocator> _locators = [];
    readonly Dictionary<string, AssetHandle> _resources = [];
    readonly Dictionary<string, float> _progress = [];
    readonly Dictionary<string, string?> _resolvedCdnUrls = [];
    readonly HashSet<string> _bundleLoadFailures = [];

    [Inject]
    readonly CacheManager _cache = null!;

    [Inject]
    readonly AssetsToolkit _assets = null!;

    [Inject]
    readonly IPlatform _platform = null!;

    /// <summary>The kind's code, "LC" or "EC".</summary>
    public abstract string Type { get; }

    /// <summary>The kind's cache folder.</summary>
    public abstract string Root { get; }

    /// <summary>Loads the catalogue and bundles. Returns <c>null</c> after logging why that failed.</summary>
    /// <param name="cdnUrls">The content servers to try. An empty entry means the campaign's absolute address.</param>
    public async Task<ResourceLocator?> Load(Campaign campaign, IReadOnlyList<string?>? cdnUrls, CancellationToken ct)
    {
        cdnUrls = cdnUrls is { Count: > 0 } ? cdnUrls : [""];
        try
        {
            SetDiagnosticsPhase(campaign, "catalog_load");
            ContentLocator? locator = null;
            for (var attempt = 0; attempt < CatalogAttempts && locator == null; attempt++)
            {
                if (!await LoadCatalog(campaign, cdnUrls, ct))
                    return null;
                locator = await ReadCatalog(campaign, ct);
            }
            if (locator != null && await LoadBundles(campaign, locator, cdnUrls, ct))
                return locator;
            Warn(campaign, "Locator is null");
            return null;
        }
        catch (UnsafeNameException ex)
        {
            Log.Error(Line(campaign, $"Loading skipped: {ex.Reason()}"));
            return null;
        }
        finally
        {
            _progress.Remove(campaign.Key);
        }
    }

    /// <summary>Reads the configuration of a loaded campaign. Returns <c>null</c> after logging why that failed.</summary>
    public async Task<T?> LoadConfig<T>(Campaign campaign, CancellationToken ct)
        where T : ContentConfig
    {
        SetDiagnosticsPhase(campaign, "config_load");
        SetDiagnosticsTag(campaign, ContentDiagnostics.BUNDLE, "config");
        SetDiagnosticsTag(campaign, ContentDiagnostics.CDN, "local");
        SetDiagnosticsTag(campaign, ContentDiagnostics.CACHE_HIT, "unknown");
        Info(campaign, "Config loading started", "config_loading_started");
        ct.ThrowIfCancellationRequested();

        var address = ContentLocator.ConfigAddress(AssetRootOf(campaign), ConfigFileOf(campaign));
        if (_locators.GetValueOrDefault(campaign.Key)?.Locate<T>(address) is not [var location])
        {
            Warn(campaign, "Config loading failure: campaign catalog must contain exactly one config location");
            return null;
        }
        try
        {
            var config = (T)await _platform.Background(location.Load!);
            ct.ThrowIfCancellationRequested();
            Info(campaign, "Config loading success", "config_loading_success");
            return config;
        }
        catch (Exception ex) when (ex is not OperationCanceledException)
        {
            Warn(campaign, $"Config loading failure: {ex.Reason()}", "config_loading_failure");
            return null;
        }
    }

    /// <summary>Unloads a campaign. With <paramref name="purgeCache"/>, the next clean-up deletes its files.</summary>
    public void Release(Campaign campaign, bool purgeCache)
    {
        try
        {
            Info(campaign, "Unload Bundles!");
            if (_resources.Remove(campaign.Key, out var handle))
                AssetsToolkit.Release(handle);
            if (purgeCache)
                Purge(campaign);
        }
        finally
        {
            Info(campaign, "Unload Locator!");
            if (_locators.Remove(campaign.Key, out var locator))
                _assets.Unregister(locator);
        }
    }

    /// <summary>Marks the cached files of a campaign's generation and version for deletion.</summary>
    public Task Erase(Campaign campaign, CancellationToken ct = default)
    {
        if (ct.IsCancellationRequested)
            return Task.FromCanceled(ct);
        _cache.Purge(FolderOf(campaign));
        return Task.CompletedTask;
    }

    /// <summary>Gets the progress of a campaign's running download, from 0 to 1.</summary>
    public bool TryGetProgress(Campaign? campaign, out float progress) =>
        _progress.TryGetValue(campaign?.Key ?? "", out progress);

    protected abstract void Track(string step, Campaign campaign);

    /// <summary>Returns the configuration class of a campaign type, or <c>null</c> if the game has none.</summary>
    protected abstract Type? FindConfigClass(string campaignType);

    static string ConfigFileOf(Campaign campaign) => campaign.Type + ContentCatalog.CONFIG_ENDING;

    void Purge(Campaign campaign)
    {
        Info(campaign, "Purge cache!");
        var locations = _locators.GetValueOrDefault(campaign.Key)?.Locate<object>(campaign.Content);
        foreach (var location in _assets.LocateDependencies(locations))
            _cache.Purge(location.Bundle!.Name);
        _cache.Purge(FolderOf(campaign));
    }

    string FolderOf(Campaign campaign) =>
        !PlainName.IsValid(campaign.Type) ? throw new UnsafeNameException(campaign.Type)
        : !PlainName.IsValid(campaign.Content) ? throw new UnsafeNameException(campaign.Content)
        : $"{Root}/{campaign.Type}/{campaign.Content}/{campaign.Generation}/{campaign.Version}";

    string AssetRootOf(Campaign campaign) => $"Assets/RemoteAssets/{Root}/{campaign.Type}/{campaign.Content}";

    string Line(Campaign campaign, string message) => $"[{Type}] {campaign.Key} - {message}";

    void Info(Campaign campaign, string message, string? step = null)
    {
        Log.Info(Line(campaign, message));
        if (step != null)
            Track(step, campaign);
    }

    void Warn(Campaign campaign, string message, string? step = null)
    {
        Log.Warning(Line(campaign, message));
        if (step != null)
            Track(step, campaign);
    }
}

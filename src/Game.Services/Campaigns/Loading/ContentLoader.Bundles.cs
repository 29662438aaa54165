using Game.Services.Kestrane;

namespace Game.Services.Campaigns.Loading;

// Choosing a content server and loading the bundles.
public abstract partial class ContentLoader
{
    async Task<bool> LoadBundles(
        Campaign campaign,
        ContentLocator locator,
        IReadOnlyList<string?> cdnUrls,
        CancellationToken ct
    )
    {
        SetDiagnosticsPhase(campaign, "bundle_locate");
        Track("bundles_loading_started", campaign);
        var locations = locator.Locate<object>(campaign.Content);
        if (locations.Count == 0)
        {
            Warn(campaign, "Bundles loading success: NO LOCATIONS!", "bundles_loading_skipped");
            return true;
        }
        var placeholder = ContentCatalog.PlaceholderOf(Type);
        var bundles = _assets
            .LocateDependencies(locations)
            .FindAll(bundle => bundle.InternalId.StartsWith(placeholder, StringComparison.Ordinal));
        if (bundles.Count == 0)
        {
            Warn(campaign, "Bundles loading skipped: NO CDN DEPENDENCIES!", "bundles_loading_skipped");
            return true;
        }

        var isCached = locator.Bundles.IsCached(bundles);
        if (!CanLoadBundles(campaign, isCached))
            return false;
        if (!isCached && !_resolvedCdnUrls.ContainsKey(campaign.Key) && !await ResolveCdnUrl(campaign, cdnUrls, ct))
            return false;

        var cdn = _resolvedCdnUrls.GetValueOrDefault(campaign.Key);
        SetDiagnosticsTag(campaign, ContentDiagnostics.CDN, ContentDiagnostics.GetCdnTag(cdn));
        if (!string.IsNullOrEmpty(cdn))
            bundles.ForEach(bundle => _assets.Remap(bundle.InternalId, placeholder, cdn));
        Info(campaign, $"Bundles loading started. CDN: {(string.IsNullOrEmpty(cdn) ? "default" : cdn)}");
        try
        {
            await LoadBundles(campaign, locator.Bundles, bundles, isCached, ct);
            return true;
        }
        catch (Exception ex) when (ex is not OperationCanceledException)
        {
            AssetsToolkit.Report(ex);
            _bundleLoadFailures.Add(campaign.Key);
            SetDiagnosticsPhase(campaign, "bundle_load_failed");
            Warn(
                campaign,
                $"Bundles loading failure: {ex.Message}. "
                    + "Retry is deferred until the next app start to avoid reloading partially loaded bundles",
                "bundles_loading_failure"
            );
            return false;
        }
    }

    bool CanLoadBundles(Campaign campaign, bool isCached)
    {
        if (!isCached && !Device.IsNetworkReachable)
        {
            Warn(
                campaign,
                "Bundles loading skipped: network is NOT reachable and bundles are not cached!",
                "bundles_not_reachable"
            );
            return false;
        }
        if (!_bundleLoadFailures.Contains(campaign.Key))
            return true;
        SetDiagnosticsPhase(campaign, "bundle_retry_deferred");
        Warn(
            campaign,
            "Bundles loading skipped after a previous failure in this app session",
            "bundles_loading_retry_deferred"
        );
        return false;
    }

    /// <summary>Finds the first content server that serves the campaign's catalogue.</summary>
    async Task<bool> ResolveCdnUrl(Campaign campaign, IReadOnlyList<string?> cdnUrls, CancellationToken ct)
    {
        SetDiagnosticsPhase(campaign, "cdn_probe");
        foreach (var cdn in cdnUrls)
        {
            var tag = ContentDiagnostics.GetCdnTag(cdn);
            SetDiagnosticsTag(campaign, ContentDiagnostics.CDN, tag);
            var (text, error) = await DownloadCatalog(campaign.GetUrl(cdn), ct);
            if (text != null)
            {
                _resolvedCdnUrls[campaign.Key] = cdn;
                return true;
            }
            Warn(campaign, $"CDN probe failed: {tag}: {error}");
        }
        Track("bundles_not_reachable", campaign);
        return false;
    }

    async Task LoadBundles(
        Campaign campaign,
        BundleCache cache,
        List<ResourceLocation> bundles,
        bool isCached,
        CancellationToken ct
    )
    {
        var key = campaign.Key;
        SetDiagnosticsPhase(campaign, "bundle_load");
        SetDiagnosticsTag(campaign, ContentDiagnostics.BUNDLE, ContentDiagnostics.GetBundleTag(bundles));
        SetDiagnosticsTag(campaign, ContentDiagnostics.CACHE_HIT, isCached ? "true" : "false");
        Info(campaign, "start downloading");
        _progress[key] = 0;
        ct.ThrowIfCancellationRequested();

        var handle = await cache.Load(bundles, share => _progress[key] = share, ct);

        var verb = isCached ? "reading" : "loading";
        Info(campaign, $"Bundles {verb} success. From cache: {isCached}", $"bundles_{verb}_success");
        foreach (var location in bundles)
        {
            var name = $"{location.PrimaryKey} [{campaign.Version}]";
            _cache.Cache(new BundleEntry(location.Bundle!.Name, campaign.Distribution.TTL, name, location.Bundle.Hash));
        }
        if (_resources.Remove(key, out var stale))
        {
            Warn(campaign, "Replacing bundles handle left by an incomplete load");
            AssetsToolkit.Release(stale);
        }
        _resources[key] = handle;
    }
}

using Game.Services.Kestrane;

namespace Game.Services.Campaigns.Loading;

// Downloading and reading the catalogue.
public abstract partial class ContentLoader
{
    /// <summary>Returns the catalogue's text, or the error.</summary>
    static async Task<(string? Text, string? Error)> DownloadCatalog(string? url, CancellationToken ct)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri))
            return (null, "Invalid URL");
        var response = await new Request(uri).Timeout(15).TimeoutIncrementPerAttempt(5, 15).Execute(queue: true, ct);
        ct.ThrowIfCancellationRequested();
        return response.Result == RequestResult.Success ? (response.Text, null) : (null, response.Error);
    }

    /// <summary>Makes sure that the catalogue is on disk.</summary>
    async Task<bool> LoadCatalog(Campaign campaign, IReadOnlyList<string?> cdnUrls, CancellationToken ct)
    {
        if (Persistence.Exists(CatalogPathOf(campaign)))
        {
            SetDiagnosticsTag(campaign, ContentDiagnostics.CACHE_HIT, "true");
            SetDiagnosticsTag(campaign, ContentDiagnostics.CDN, "local");
            Info(campaign, "Catalog loading skipped: local catalog exists!", "catalog_loading_skipped");
            // An earlier campaign with the same content may have marked the folder for deletion.
            KeepFolder(campaign);
            return true;
        }
        if (!Device.IsNetworkReachable || campaign.IsEmpty)
        {
            Info(campaign, "Catalog loading skipped: network is NOT reachable!", "catalog_not_reachable");
            return false;
        }
        try
        {
            await FetchCatalog(campaign, cdnUrls, ct);
            return true;
        }
        catch (Exception ex) when (ex is not OperationCanceledException)
        {
            Warn(campaign, "Catalog loading failure: exception!", "catalog_loading_failure");
            Log.Error(Line(campaign, ex.Reason()), ex.Trace());
            return false;
        }
    }

    async Task FetchCatalog(Campaign campaign, IReadOnlyList<string?> cdnUrls, CancellationToken ct)
    {
        var failures = "";
        foreach (var cdn in cdnUrls)
        {
            SetDiagnosticsPhase(campaign, "catalog_download");
            SetDiagnosticsTag(campaign, ContentDiagnostics.CDN, ContentDiagnostics.GetCdnTag(cdn));
            SetDiagnosticsTag(campaign, ContentDiagnostics.CACHE_HIT, "false");
            var url = campaign.GetUrl(cdn);
            var (text, error) = await DownloadCatalog(url, ct);
            if (text == null)
            {
                failures += $"\nURL: {url}, Error: {error}";
                continue;
            }
            Info(campaign, "Catalog loading success");
            if (!await Persistence.SaveAsync(CatalogPathOf(campaign), text, ct))
                throw new IOException("Can't save catalog to persistent");
            KeepFolder(campaign);
            _resolvedCdnUrls[campaign.Key] = cdn;
            return;
        }
        throw new IOException($"Catalog loading failure: all URLs failed!{failures}");
    }

    /// <summary>Reads the stored catalogue. A damaged one is deleted, so that it is downloaded again.</summary>
    async Task<ContentLocator?> ReadCatalog(Campaign campaign, CancellationToken ct)
    {
        SetDiagnosticsPhase(campaign, "catalog_read");
        SetDiagnosticsTag(campaign, ContentDiagnostics.CDN, "local");
        var path = CatalogPathOf(campaign);
        if (!Persistence.Exists(path))
        {
            Info(campaign, "Catalog reading failure: catalog doesn't exist", "catalog_reading_failure");
            return null;
        }
        Info(campaign, "Catalog reading started", "catalog_reading_started");
        try
        {
            var catalog = await _platform.Background(() => ContentCatalog.Parse(Persistence.Load(path) ?? ""));
            ct.ThrowIfCancellationRequested();
            Info(campaign, "Catalog reading success", "catalog_reading_success");
            return _locators[campaign.Key] = new(
                catalog,
                new(FolderOf(campaign), _assets, _platform),
                AssetRootOf(campaign),
                ConfigFileOf(campaign),
                FindConfigClass(campaign.Type)
            );
        }
        catch (Exception ex) when (ex is not OperationCanceledException)
        {
            Persistence.Delete(path);
            if (ex is UnsafeNameException)
                throw;
            Warn(campaign, $"Catalog reading failure: {ex.Reason()}", "catalog_reading_failure");
            return null;
        }
    }

    void KeepFolder(Campaign campaign) =>
        _cache.Cache(new DirectoryEntry(FolderOf(campaign), campaign.Distribution.TTL));

    string CatalogPathOf(Campaign campaign) => $"{FolderOf(campaign)}/{ContentCatalog.FILENAME}";
}

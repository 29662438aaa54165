using Game.Services.Kestrane;

namespace Game.Services.Campaigns.Loading;

// The tags by which a crash report shows which campaign was loading.
public abstract partial class ContentLoader
{
    readonly Dictionary<string, ContentDiagnosticsScope> _diagnostics = [];

    [Inject]
    readonly ContentDiagnostics _tags = null!;

    /// <summary>Starts tagging diagnostics with a campaign's load, until the result is disposed.</summary>
    public IDisposable BeginDiagnostics(Campaign campaign)
    {
        _diagnostics.GetValueOrDefault(campaign.Key)?.Dispose();
        var scope = _diagnostics[campaign.Key] = new(this, campaign);
        _tags.Apply(scope.Tags);
        return scope;
    }

    public void SetDiagnosticsPhase(Campaign campaign, string phase) =>
        SetDiagnosticsTag(campaign, ContentDiagnostics.PHASE, phase);

    public void SetDiagnosticsTag(Campaign campaign, string tag, string? value)
    {
        if (!_diagnostics.TryGetValue(campaign.Key, out var scope))
            return;
        scope.Tags[tag] = ContentDiagnostics.OrNone(value);
        _tags.Apply(scope.Tags);
    }

    public void ClearDiagnosticsResource(Campaign campaign)
    {
        SetDiagnosticsTag(campaign, ContentDiagnostics.BUNDLE, ContentDiagnostics.NONE);
        SetDiagnosticsTag(campaign, ContentDiagnostics.CDN, ContentDiagnostics.NONE);
        SetDiagnosticsTag(campaign, ContentDiagnostics.CACHE_HIT, "unknown");
    }

    sealed class ContentDiagnosticsScope(ContentLoader owner, Campaign campaign) : IDisposable
    {
        public Dictionary<string, string> Tags { get; } = ContentDiagnostics.CreateTags(owner.Type, campaign);

        public void Dispose()
        {
            if (owner._diagnostics.GetValueOrDefault(campaign.Key) != this)
                return;
            owner._diagnostics.Remove(campaign.Key);
            owner._tags.Remove(Tags);
        }
    }
}

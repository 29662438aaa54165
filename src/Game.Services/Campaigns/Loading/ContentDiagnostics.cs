using Game.Services.Kestrane;

namespace Game.Services.Campaigns.Loading;

/// <summary>Shares the one set of diagnostics tags among concurrent loads: the one updated last owns it.</summary>
sealed class ContentDiagnostics
{
    public const string PHASE = "content.phase";
    public const string BUNDLE = "content.bundle";
    public const string CDN = "content.cdn";
    public const string CACHE_HIT = "content.cache_hit";
    public const string NONE = "none";

    const int MinHashLength = 16;
    const int MaxNameLength = 120;

    // Ordered by their last update.
    readonly List<Dictionary<string, string>> _active = [];

    public static Dictionary<string, string> CreateTags(string kind, Campaign campaign) =>
        new()
        {
            ["content.type"] = kind,
            ["content.campaign"] = OrNone(campaign.Type),
            ["content.key"] = OrNone(campaign.Content),
            ["content.version"] = $"{campaign.Version}",
            ["content.generation"] = $"{campaign.Generation}",
            [PHASE] = "content_loading",
            [BUNDLE] = NONE,
            [CDN] = NONE,
            [CACHE_HIT] = "unknown",
        };

    public static string OrNone(string? value) => string.IsNullOrEmpty(value) ? NONE : value;

    public static string GetCdnTag(string? address) =>
        string.IsNullOrEmpty(address) ? "default"
        : Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri.Host
        : "custom";

    public static string GetBundleTag(IEnumerable<ResourceLocation> locations) =>
        locations
            .Select(location => NormalizeBundleName(location.Bundle?.Name))
            .OfType<string>()
            .Distinct()
            .ToList() switch
        {
            [] => NONE,
            [var name] => name,
            var names => $"multiple:{names.Count}",
        };

    /// <summary>Returns a bundle's file name without its extension and trailing hash.</summary>
    public static string? NormalizeBundleName(string? name)
    {
        name = Path.GetFileNameWithoutExtension(name);
        if (string.IsNullOrEmpty(name))
            return null;
        var underscore = name.LastIndexOf('_');
        if (
            underscore > 0
            && name[(underscore + 1)..] is { Length: >= MinHashLength } tail
            && tail.All(char.IsAsciiHexDigit)
        )
            name = name[..underscore];
        return name[..Math.Min(name.Length, MaxNameLength)];
    }

    public void Apply(Dictionary<string, string> tags)
    {
        _active.Remove(tags);
        _active.Add(tags);
        DiagnosticsAPI.SetTags(tags);
    }

    public void Remove(Dictionary<string, string> tags)
    {
        var wasCurrent = _active.Peek() == tags;
        _active.Remove(tags);
        if (_active.Count == 0)
            DiagnosticsAPI.RemoveTags(tags.Keys);
        else if (wasCurrent)
            DiagnosticsAPI.SetTags(_active[^1]);
    }
}

using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Services.Kestrane;

/// <summary>A link that adds a campaign to the manifest of an admin build.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
sealed record KestraneDeeplink(
    [property: JsonProperty("Category")] string? Category,
    [property: JsonProperty("Supertype")] string? Supertype,
    [property: JsonProperty("Campaign")] Campaign? Campaign
) : IDeeplinkCommand
{
    public const string EXTENDED = "ExtendedContent";
    public const string LOADABLE = "LoadableContent";

    public int ID => 0;
    public Type Executor => typeof(KestraneDeeplinkExecutor);
}

/// <summary>The campaigns that links have added in this run, by ID.</summary>
sealed class LinkedCampaigns
{
    public Dictionary<string, Campaign> Extended { get; } = [];
    public Dictionary<string, Campaign> Loadable { get; } = [];
}

/// <summary>Remembers linked campaigns and adds them to every later manifest.</summary>
sealed class KestraneDeeplinkExecutor(LinkedCampaigns linked, ECSettings extended, LCSettings loadable)
    : IDeeplinkExecutor,
        IManifestModifier
{
    public Task<bool> Execute(IDeeplinkCommand command, bool isCold) =>
        Task.FromResult(command is KestraneDeeplink link && Add(link));

    public string? Generate() => null;

    public IEnumerable<Campaign> GetExtendedCampaigns(IReadOnlyList<Campaign>? campaigns) =>
        Unlisted(linked.Extended, campaigns);

    public IEnumerable<Campaign> GetLoadableCampaigns(IReadOnlyList<Campaign>? campaigns) =>
        Unlisted(linked.Loadable, campaigns);

    static IEnumerable<Campaign> Unlisted(Dictionary<string, Campaign> stored, IReadOnlyList<Campaign>? campaigns) =>
        stored.Values.Where(campaign => campaigns?.Any(listed => listed?.ID == campaign.ID) != true);

    bool Add(KestraneDeeplink link)
    {
        if (!Constants.Admin || link.Campaign is not { } campaign)
        {
            Log.Warning("[Kestrane] Campaign link refused: it needs a campaign and an admin build");
            return false;
        }
        switch (link.Category)
        {
            case KestraneDeeplink.EXTENDED:
                extended.Add(new ECConfiguration(link.Supertype, campaign.Type, campaign.Generation));
                linked.Extended.TryAdd(campaign.ID, campaign);
                break;
            case KestraneDeeplink.LOADABLE:
                loadable.Add(new LCConfiguration(link.Supertype, campaign.Type, campaign.Generation));
                linked.Loadable.TryAdd(campaign.ID, campaign);
                break;
        }
        return true;
    }
}

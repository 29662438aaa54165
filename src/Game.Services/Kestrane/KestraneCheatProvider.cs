using Game.Services.Campaigns;

namespace Game.Services.Kestrane;

/// <summary>Debug controls that copy a link to any campaign of the manifest.</summary>
sealed class KestraneCheatProvider(
    KestraneManager manager,
    ECSettings extended,
    LCSettings loadable,
    IPlatform platform
) : ICheatProvider
{
    public int Priority => 0;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Kestrane",
                450,
                Row(KestraneDeeplink.EXTENDED, extended, [.. manager.Manifest.GetExtendedCampaigns()]),
                Row(KestraneDeeplink.LOADABLE, loadable, [.. manager.Manifest.GetLoadableCampaigns()])
            ),
        ];

    CheatItem Row(string category, ContentSettings settings, List<Campaign> campaigns)
    {
        var ids = campaigns.ConvertAll(campaign => campaign.ID);
        var choice = new CheatItem.Dropdown(ids, ids.FirstOrDefault(" --- "), id => id);
        return new CheatItem.GroupH(choice, new CheatItem.Button("Generate Deeplink", () =>
            {
                if (campaigns.Find(other => other.ID == choice.Value) is { } campaign)
                    platform.Clipboard = DeeplinkGenerator.Generate(
                        new KestraneDeeplink(category, settings.GetSupertype(campaign.Type), campaign)
                    );
                return CheatAction.Hide;
            })).SetTitle(category);
    }
}

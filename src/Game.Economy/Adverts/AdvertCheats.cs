namespace Game.Economy.Adverts;

sealed class AdvertCheats(
    TipMediationSdk sdk,
    IAdvertProvider provider,
    AdvertManager manager,
    AdvertJournalKeeper journal,
    AdvertItems advertItems,
    ItemManager items
) : ICheatProvider
{
    public int Priority => 5;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Adverts",
                Priority,
                new CheatItem.Checkbox("Loading fails", sdk.FailsToLoad, isOn => sdk.FailsToLoad = isOn),
                new CheatItem.Checkbox("Showing fails", sdk.FailsToShow, isOn => sdk.FailsToShow = isOn),
                CheatItem.Button.Do("Give a token", () => Give(new ConsumablePack(advertItems.Token, 1))),
                CheatItem.Button.Do("Give no ads", () =>
                    Give(new PermanentPack(advertItems.NoAds, PermanentStatus.Acquired))
                ),
                CheatItem.Button.Do("Reset the journal", journal.Reset),
                CheatItem.Button.Do("Mediation debugger", provider.ShowMediationDebugger),
                CheatItem.Button.Do("Consent dialog", provider.ShowCMP),
                new CheatItem.Text(string.Join('\n', manager.Placements.Select(placement => placement.Trace()))),
                new CheatItem.Text($"Interstitials in place of rewarded adverts: {DescribeSubstitution()}")
            ),
        ];

    string DescribeSubstitution()
    {
        if (manager.Placements.OfType<RewardedPlacement>().FirstOrDefault() is not { } placement)
            return "no placement";
        placement.ShouldSubstituteWithInterstitial(out var reason);
        return reason;
    }

    void Give(IPack pack) => items.Apply(new(TransactionType.Game, pack, TransactionSource.ADMIN));
}

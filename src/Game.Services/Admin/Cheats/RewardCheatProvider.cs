/*
 * Lets a tester choose an item, collect packs of it and grant them as one reward. The chosen item,
 * the count and the packs are kept in the provider between reads of Cheats, so the steps can be
 * spread over several clicks: select, set the count, add packs, then show the reward screen. Packs
 * of different items and kinds can be mixed in one reward.
 */
namespace Game.Services.Admin;

/// <summary>Collects a test reward and grants it through the reward window.</summary>
sealed class RewardCheatProvider(ItemManager items, RewardManager rewards) : ICheatProvider
{
    /// <summary>
    /// The count of an unlimited pack is in minutes: 5 gives a pack of 300 seconds.
    /// </summary>
    const int SecondsPerCount = 60;

    readonly List<IPack> _packs = [];
    ItemReference? _selected;
    int _count = 1;

    public int Priority => 4000;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "RewardScreen",
                0,
                CheatItem.Button.Do("Clear Rewards", Clear),
                new CheatItem.Dropdown(["", .. Items.Select(item => item.AssetName ?? "")], "Items", Select),
                new CheatItem.GroupH(new CheatItem.IncrementInt(_count, count => _count = count).SetTitle("Count")),
                Adding("Add Consumable Reward", item => new ConsumablePack(item, _count)),
                Adding("Add Unlimited Reward", item => new UnlimitedPack(item, _count * SecondsPerCount)),
                Adding("Add Permanent Reward", item => new PermanentPack(item, PermanentStatus.Acquired)),
                Closing.Button("Show RewardScreen", Grant)
            ),
        ];

    IEnumerable<ItemReference> Items => items.Providers.SelectMany(provider => provider.Items);

    /// <summary>
    /// Finds the item by its asset name. A name that no item has clears the selection, after which
    /// the add buttons add nothing. The name is returned in either case.
    /// </summary>
    string Select(string name)
    {
        _selected = Items.FirstOrDefault(item => item.AssetName == name);
        Log.Info(_selected == null ? "Selected - null" : $"Selected - {name} {_selected}");
        return name;
    }

    /// <summary>
    /// The pack is created on the click, with the item and count of that moment; changing them
    /// later affects only packs added afterwards. The list is logged even if nothing was selected.
    /// </summary>
    CheatItem Adding(string label, Func<ItemReference, IPack> create) => CheatItem.Button.Do(label, () =>
        {
            if (_selected != null)
                _packs.Add(create(_selected));
            LogRewards();
        });

    void Clear()
    {
        _packs.Clear();
        LogRewards();
    }

    void LogRewards() =>
        Log.Info(
            string.Concat(
                _packs.Select(pack =>
                    pack switch
                    {
                        ConsumablePack count => $"{pack.Reference.AssetName} => {count.Amount}\n",
                        PermanentPack owned => $"{pack.Reference.AssetName} => {owned.Status}\n",
                        _ => "",
                    }
                )
            )
        );

    void Grant()
    {
        // A payload is generated for each grant. The packs stay in the list afterwards, so another
        // click grants them again until Clear Rewards empties it.
        var reward = new RewardModel(
            TransactionType.Game,
            PayloadGenerator.Generate(),
            Reward.Of(_packs),
            TransactionSource.ADMIN
        );
        rewards.StoreAndApply(reward, RewardScreenModel.For(reward));
    }
}

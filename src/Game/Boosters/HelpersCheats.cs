using Game.Boosters.UI;
using Game.FeatureUnlock;

namespace Game.Boosters;

sealed class HelpersCheats(
    HelpersConfig config,
    FeatureUnlockManager unlocks,
    IItemConsumer consumer,
    ItemManager items,
    WindowManager windows,
    EventDispatcher dispatcher
) : ICheatProvider
{
    public int Priority => 10;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Helpers",
                Priority,
                [
                    CheatItem.Button.Do("Clear ALL Unlocks", ClearUnlocks, CheatAction.Hide),
                    .. config.Helpers.SelectMany(Controls),
                ]
            ),
            new("UI", 0, [.. config.Helpers.SelectMany(Windows)]),
        ];

    CheatItem[] Controls(HelperConfig helper) =>
        [
            CheatItem.Button.Do($"Unlock: {helper.AnalyticsName}", () => Unlock(helper)),
            CheatItem.Button.Do($"Apply: {helper.AnalyticsName}", () => Apply(helper)),
        ];

    CheatItem[] Windows(HelperConfig helper) =>
        [
            CheatItem.Button.Do(
                $"Buy {helper.AnalyticsName} Window",
                () => windows.Show(new BuyBoosterWindowModel(helper)),
                CheatAction.Hide
            ),
            CheatItem.Button.Do(
                $"Unlock {helper.AnalyticsName} Window",
                () => windows.Show(new UnlockBoosterWindowModel(helper)),
                CheatAction.Hide
            ),
        ];

    void ClearUnlocks()
    {
        unlocks.Clear();
        foreach (var helper in config.Helpers)
            Change(helper, -items.Get<ConsumablePack>(helper.Item).Amount);
    }

    void Unlock(HelperConfig helper)
    {
        unlocks.Unlock(helper.FeatureID);
        dispatcher.Dispatch(new HelperEvent(HelperEvent.UNLOCK, helper));
    }

    void Apply(HelperConfig helper)
    {
        Change(helper, 1);
        if (consumer.TryApplyItem(helper.Item) is not { Result: ResultType.Success })
            Change(helper, -1);
    }

    void Change(HelperConfig helper, int amount) =>
        items.Apply(new(TransactionType.Game, new ConsumablePack(helper.Item, amount), TransactionSource.ADMIN));
}

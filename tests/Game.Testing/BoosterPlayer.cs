using Game.Boosters.UI;
using Game.Core;
using Game.FeatureUnlock;

namespace Game.Testing;

/// <summary>Shorthands for tests and scenes that use boosters in the whole game.</summary>
public static class BoosterPlayer
{
    /// <summary>Records the features that are due as unlocked, without their windows and gifts.</summary>
    public static void UnlockDue(this FeatureUnlockManager unlocks, FeatureUnlockSettings settings)
    {
        foreach (var feature in settings.Configs.Where(feature => unlocks.ShouldBeUnlocked(feature.ID)))
            unlocks.Unlock(feature.ID);
    }

    extension(Player player)
    {
        public CoreHelperButton ButtonOf(ItemReference booster) =>
            player.Host.Find<CoreHelperButton>(button => button.HelperReference == booster);

        public int CountOf(ItemReference item) => player.Host.Get<ItemManager>().CountOf(item);

        public void SetCount(ItemReference item, int count) =>
            player
                .Host.Get<ItemManager>()
                .Apply(new(TransactionType.Void, new ConsumablePack(item, count - player.CountOf(item)), "test"));

        /// <summary>Records the features that are due as unlocked, without their windows and gifts.</summary>
        public void UnlockDueFeatures() =>
            player.Host.Get<FeatureUnlockManager>().UnlockDue(player.Host.Get<FeatureUnlockSettings>());

        /// <summary>Enters the level that the progression is at, from wherever the player is.</summary>
        public void EnterLevel()
        {
            var request = new GameParams(player.Progression.ActiveLevelID, "test");
            player
                .Host.Get<IGameStateGateway>()
                .EnterCore(new CoreStateParams(request), GameplayEntryOptions.None)
                .Forget();
            player.Host.Until(() =>
                !player.Host.Get<IGameStateManager>().IsSwitching && player.Level.GameParams == request
            );
            player.WaitForLevel();
        }
    }
}

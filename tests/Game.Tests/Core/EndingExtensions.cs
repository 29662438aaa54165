using Engine.Graphics;
using Game.Items;
using Game.Lives;

namespace Game.Tests.Core;

static class EndingExtensions
{
    extension(Player player)
    {
        public int Coins => player.Host.Get<ItemManager>().CountOf(GameItems.Coins);
        public LivesManager Lives => player.Host.Get<LivesManager>();
        public IGameplayWinLoseManager WinLose => player.Get<IGameplayWinLoseManager>();

        /// <summary>The results reported so far, without the starts.</summary>
        public List<string> Results => [.. player.Host.EventNames("level_").Where(name => name != "level_start")];

        /// <summary>Starts a level whose first loss has no free revive.</summary>
        public static Player InLevel(int level, Action<DependencyContainer>? more = null)
        {
            var started = Player.AtHome(level, more);
            started.Host.Get<IProfileManager>().Get<Game.Core.CoreLoseProfile>().LoseForFreeRevive = true;
            started.WaitForLevel();
            return started;
        }

        public void Give(Item item, int amount) =>
            player.Host.Get<ItemManager>().Apply(new(TransactionType.Game, new ConsumablePack(item, amount), "test"));

        public bool Sees(string key) => player.Host.FindAll<Label>().Exists(label => label.Key == key);

        /// <summary>Waits until a text is on screen and its window has settled.</summary>
        public void WaitFor(string key)
        {
            player.Host.Until(() => player.Sees(key), frames: 1500, $"'{key}' is on screen");
            player.Host.Step(40);
        }
    }
}

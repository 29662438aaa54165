using Engine.Graphics;
using Game.Meta.Building;

namespace Game.Meta.Tests.Building;

static class BuildingGame
{
    extension(Player player)
    {
        public MetaBuildingProfile Building => player.Host.Get<IProfileManager>().Get<MetaBuildingProfile>();

        public int StandingBlocks => player.Get<MetaViewManager>().Grid!.Blocks.Count(block => block.IsStanding);

        /// <summary>Counts some wins and returns home.</summary>
        public void ComeHomeAfter(int wins)
        {
            for (var i = 0; i < wins; i++)
                player.Progression.LevelWin(checkGroup: false);
            player.GoHome();
        }

        /// <summary>Enters the home screen with a stage that misses some blocks.</summary>
        public void ShowStage(int cycles, int missing = int.MaxValue)
        {
            player.Get<MetaBuildingCheatProvider>().ChangeMetaStage(cycles);
            player.WaitForHome();
            var count = player.Get<MetaBuildingManager>().StageBlocksCount;
            player.Get<MetaBuildingCheatProvider>().SetProgress(count - missing);
            player.WaitForHome();
        }

        public void WaitForBlocks() =>
            player.Host.Until(
                () =>
                    player.Get<MetaGridController>().IsBuildingAnimationCompleted()
                    && !player.Get<MetaViewManager>().IsAnimatedAny(),
                3000
            );

        /// <summary>Takes the reward of a presentation and waits for the HUD to return.</summary>
        public void TakeStageReward()
        {
            var host = player.Host;
            host.Until(() => host.FindAll<RewardScreen>().Count == 1, 3000);
            host.Step(120);
            host.Press(Key.Escape);
            host.Until(() => host.FindAll<RewardScreen>().Count == 0 && host.FindAll<PlayButton>().Count == 1);
            host.Step(60);
        }

        public bool Shows(string words) => player.Host.FindAll<Label>().Exists(label => label.Words == words);
    }
}

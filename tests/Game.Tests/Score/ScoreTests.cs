using Game.Adverts;
using Game.Core.UI;
using Game.Items;
using Game.Score;
using Game.Tests.Core;
using Xunit;

namespace Game.Tests.Score;

public sealed class ScoreTests
{
    [Fact]
    public void Strategies_pay_for_a_win_and_its_advert_until_they_are_disposed()
    {
        using var player = Player.AtHome();
        var items = player.Host.Get<ItemManager>();
        var profile = new ScoreProfile();
        var strategies = player
            .Host.Get<ScoreFactory>()
            .CreateAll(
                [
                    new GameplayScoreConfig
                    {
                        ID = "flat",
                        ScoreReference = GameItems.Storage,
                        Amount = 10,
                    },
                    new LevelWinScoreConfig
                    {
                        ID = "by_difficulty",
                        ScoreReference = GameItems.Wand,
                        PointsPerLevel = [new(Difficulty.Hard, 9), new(Difficulty.Normal, 4)],
                        AdMultiplier = 3,
                        AdWinMultiplierPlacement = "win",
                    },
                ],
                profile
            );
        var (storage, wands) = Points();
        player.WaitForLevel();
        player.WinLose.Win("test").Forget();
        player.WaitFor("level.won.next");
        Assert.Equal(2, player.Host.FindAll<WinScreenRewardItemView>().Count);

        Watch("other");
        Watch("win");
        strategies.ForEach(strategy => strategy.Dispose());
        Watch("win");
        Assert.Equal((storage + 10, wands + 12), Points());

        var loaded = Json.Deserialize<ScoreProfile>(Json.Serialize(profile))!;
        var record = Assert.IsType<LevelWinScoreRecord>(loaded.Fetch("by_difficulty", typeof(GameplayScoreRecord)));
        Assert.Equal("by_difficulty", record.ID);

        (int, int) Points() => (items.CountOf(GameItems.Storage), items.CountOf(GameItems.Wand));
        void Watch(string placement) =>
            player
                .Host.Get<EventDispatcher>()
                .Dispatch(new AdvertEvent(AdvertEvent.SUCCESS, AdvertType.Rewarded, placement));
    }

    [Fact]
    public void A_configuration_without_an_id_is_reported()
    {
        using var player = new Player();
        player.Host.Expect("has no ID");
        Assert.NotEmpty(Json.Deserialize<GameplayScoreConfig>("{}")!.ID);
    }
}

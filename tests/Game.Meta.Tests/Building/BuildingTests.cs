using Engine.Testing;
using Game.Items;
using Game.Lives;
using Game.Meta.Building;
using Kernel.Configs;
using Xunit;

namespace Game.Meta.Tests.Building;

public sealed class BuildingTests : IDisposable
{
    const int HouseBlocks = 61,
        HouseCoins = 50;

    readonly Installation _game = new();

    public BuildingTests()
    {
        _game.Start().SkipTo(3);
        Player.GoHome();
    }

    Player Player => _game.Player;
    HeadlessHost Host => _game.Host;
    int Coins => Host.Get<ItemManager>().CountOf(GameItems.Coins);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_first_blocks_arrive_one_by_one_and_the_play_button_starts_the_level()
    {
        var tooltip = Host.Find<TooltipMetaBuildingProgressUpdate>();
        var texts = new HashSet<string>();
        Host.Until(() => texts.Add(tooltip.Text) && tooltip.Text == "24 %", 2000);

        Assert.Contains("0 %", texts);
        Assert.True(texts.Count > 10);
        Assert.Equal(15, Player.StandingBlocks);
        Assert.Equal("House", Host.Events("location_unlock")[0]["location_id"]);
        Host.Click(Host.Find<WidgetRewardGiftView>());
        Host.Until(() => Player.Shows("50"));
        Host.Click("Level 3");
        Host.Until(() => !Player.IsAtHome);
        Player.WaitForLevel();
        Assert.Equal("meta", Player.Level.GameParams!.Source);
    }

    [Fact]
    public void The_percentage_stays_above_a_high_building_when_the_window_is_turned()
    {
        Host.Resize(1280, 720);
        Player.ShowStage(8, missing: 24);
        var tooltip = Host.Find<TooltipMetaBuildingProgressUpdate>();
        Player.Get<MetaBuildingManager>().AddedProgressCheat(20);
        Host.Step(300);
        Assert.Equal("default", tooltip.State);
        Host.Resize(720, 1280);
        Host.Step();
        Assert.Equal("default", tooltip.State);
    }

    [Fact]
    public void A_hard_level_brings_twice_the_blocks()
    {
        Player.SkipTo(9);
        Player.ShowStage(8);
        Player.ComeHomeAfter(3);
        Assert.Equal(20 + 40 + 20, Player.Building.BuildingProgress);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(14)]
    public void Many_wins_are_built_hardly_longer_than_one(int wins)
    {
        Player.ShowStage(6);
        Player.ComeHomeAfter(wins);
        Host.Until(() => Player.StandingBlocks >= 20 * wins, frames: 15 * 60);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_full_stage_is_presented_paid_and_replaced(bool skip)
    {
        var coins = Coins;
        Player.ComeHomeAfter(4);
        Assert.Equal((1, 1, 0), (Player.Building.Cycles, Player.Building.MainIndex, Player.Building.BuildingProgress));
        if (skip)
        {
            Host.Step(120);
            Host.Click("Skip");
        }
        Host.Until(() => Player.StandingBlocks == HouseBlocks, skip ? 90 : 3000);
        Assert.Equal(coins, Coins);

        Player.TakeStageReward();
        Assert.Equal(coins + HouseCoins, Coins);
        Assert.True(Player.Shows("Cactus") && Player.Shows("0 %"));
        Assert.Equal("House", Host.Events("location_complete")[0]["location_id"]);

        Player.Get<MetaBuildingManager>().AddedProgressCheat(3);
        Player.WaitForBlocks();
        Assert.Equal(3, Player.StandingBlocks);
    }

    [Fact]
    public void Whoever_comes_home_only_where_the_game_leads_loses_no_win_to_a_full_stage()
    {
        var levels = Host.Get<BalanceConfig>().Levels.Levels;
        for (var level = Player.Progression.GlobalLevelID; level < 100; level++)
        {
            var owed = Player.Get<MetaBuildingManager>().CalculateTotalNewBlocks();
            var room = Player.Get<MetaBuildingManager>().StageBlocksCount - Player.Building.BuildingProgress;
            Assert.True(owed < room, $"The stage is full before level {level + 1}");
            Player.Progression.LevelWin(checkGroup: false);
            if (!levels[level].ForceMeta)
                continue;
            Player.GoHome();
            // The second time, it shows the next stage.
            Player.GoHome();
        }
        Assert.InRange(Player.Building.Cycles, 8, 12);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(400)]
    [InlineData(-1)]
    public void A_killed_presentation_pays_once(int frames)
    {
        var coins = Coins;
        Player.ShowStage(0, missing: 5);
        Player.ComeHomeAfter(1);
        if (frames < 0)
            Player.TakeStageReward();
        Host.Step(frames);
        Host.Get<IProfileManager>().Save(force: true);
        Host.Step(2);
        _game.Kill();

        _game.Start();
        if (frames >= 0)
            Player.TakeStageReward();
        Host.Step(120);
        Assert.Empty(Host.FindAll<RewardScreen>());
        Assert.Equal(coins + HouseCoins, Coins);
        Assert.True(Player.Shows("Cactus"));
    }

    [Theory]
    [InlineData("{\"elements\":[{")]
    [InlineData("{\"elements\":[]}")]
    public void A_damaged_grid_is_reported_and_levels_can_still_be_played(string grid)
    {
        Directory.CreateDirectory(_game.PathOf("stages"));
        _game.Write("stages/House.json", grid);
        _game.Start("House.json");
        Host.Step(30);

        Assert.Equal(0, Player.Building.Cycles);
        Host.Click("Level 3");
        Host.Until(() => !Player.IsAtHome);
    }

    [Fact]
    public void A_damaged_next_stage_still_gives_the_hud_back()
    {
        Directory.CreateDirectory(_game.PathOf("stages"));
        File.WriteAllText(_game.PathOf("stages/Cactus.json"), "");
        Host.Expect("MetaBuildingPresentationQueueAction");
        Player.ShowStage(0, missing: 0);
        Player.TakeStageReward();
        Assert.Empty(Host.FindAll<DefaultLoadingScreen>());
    }

    [Theory]
    [InlineData(14, 0, false, Stage.Train, Stage.Strawberry)]
    [InlineData(15, 14, true, Stage.Bed, Stage.Strawberry)]
    [InlineData(99, 0, false, Stage.Strawberry, Stage.Diamond)]
    [InlineData(15, 16, true, Stage.Diamond, Stage.Snowman)]
    public void Stages_continue_in_the_loop_list(int mainIndex, int loopIndex, bool loop, Stage current, Stage next)
    {
        Player.Building.MainIndex = mainIndex;
        Player.Building.LoopIndex = loopIndex;
        Player.Building.Loop = loop;
        Player.GoHome();
        Assert.Equal(current, Player.Get<MetaBuildingManager>().GetCurrentStage().Stage);

        Player.Get<MetaBuildingManager>().AddedProgressCheat(1000);
        Assert.Equal(next, Player.Get<MetaBuildingManager>().GetCurrentStage().Stage);
    }

    [Fact]
    public void Without_lives_the_play_button_offers_more()
    {
        var lives = Host.Get<LivesManager>();
        lives.ForfeitLives();
        Host.Get<ItemManager>()
            .Apply(new(TransactionType.Game, new ConsumablePack(lives.Lives, -lives.CurrentLives), "test"));
        Host.Step(30);
        Host.Click("Level 3");
        Host.Until(() => Host.FindAll<LivesRestoreWindow>().Count == 1);
        Assert.True(Player.IsAtHome);
    }

    [Fact]
    public void At_rest_nothing_is_allocated_or_painted_again()
    {
        Player.WaitForBlocks();
        Host.Step(60);
        Host.Pixels();
        var picture = Host.Find<BuildingScreen>().Picture;
        var paints = picture.PaintCount;
        var conveyor = Player.Get<MetaConveyorController>();

        Assert.Equal(0, Allocations.Of(() => conveyor.Tick(7)));
        Host.Step(30);
        Host.Pixels();
        Assert.Equal(paints, picture.PaintCount);
    }

    [Fact]
    public void Every_stage_has_a_name_and_fits_inside_the_conveyor()
    {
        var balance = Host.Get<MetaBuildingBalanceConfig>();
        Assert.Equal((15, 15), (balance.MainStagesCount, balance.LoopStagesCount));
        foreach (var stage in balance.Main.Items.Concat(balance.Loop.Items))
        {
            var cells = Host.Get<StageFiles>()
                .Load(stage.GridDataJson)
                .Elements.Select(element => element.Position)
                .ToList();
            Assert.InRange(cells.Count, 50, 400);
            Assert.True(CellGrid.Fit(cells).Zoom > 0.6f, stage.GridDataJson);
            Assert.DoesNotContain("meta.", Host.Canvas.Translate($"meta.stage.{stage.Stage}", []));
        }
    }
}

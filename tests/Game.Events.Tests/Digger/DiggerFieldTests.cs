using Game.Events.Digger;
using Xunit;
using static Game.Events.Digger.DiggerFieldObjectType;

namespace Game.Events.Tests.Digger;

public sealed class DiggerFieldTests
{
    const string ConfigPath = "Digger/DiggerConfig.json";

    [Fact]
    public void Gems_are_laid_largest_first_and_the_position_is_drawn_before_the_kind()
    {
        var balance = new DiggerBalance
        {
            Gems = [new() { ID = "tall", Size = new(1, 2) }, new() { ID = "square", Size = new(2, 2) }],
            Bonuses = [new() { ID = "star", Size = Position2Int.One }],
        };
        var stage = new DiggerStageConfig
        {
            FieldSize = new(4, 3),
            FieldGems = [new(new(2, 1), default), new(new(1, 2), default), new(new(2, 2), default)],
            BonusCount = 1,
        };
        var random = new ScriptedRandom();

        var objects = DiggerLayout.Of(balance, stage, random)!.Objects.Values;

        Assert.Equal(
            [
                new("gem_0", "square", new(0, 1), new(2, 2), Gem),
                new("gem_1", "tall", new(1, 0), new(2, 1), Gem),
                new("gem_2", "tall", new(3, 0), new(1, 2), Gem),
                new DiggerFieldObjectData("bonus_3", "star", new(2, 1), new(1, 1), Bonus),
            ],
            objects
        );
        Assert.Equal([6, 1, 5, 1, 3, 1, 4, 1], random.Ranges);
    }

    [Fact]
    public void Every_shipped_stage_is_laid_out_and_its_frames_do_not_overlap()
    {
        using var game = DiggerTests.Start();
        var balance = game.Host.Digger.Config.Balance;
        var random = new Random(1);
        foreach (var stage in balance.MainStages.Concat(balance.LoopStages))
        {
            Assert.All(Enumerable.Range(0, 1000), _ => Assert.NotNull(DiggerLayout.Of(balance, stage, random)));
            Assert.Distinct(
                stage
                    .FieldGems.Select(gem => (gem.Size, gem.FramePosition))
                    .Concat(stage.Decors.Select(decor => (decor.Size, decor.FramePosition)))
                    .SelectMany(place => place.Size.Cells().Select(cell => place.FramePosition + cell))
            );
        }
        Assert.All(balance.Gems, gem =>
            Assert.NotNull(DiggerArt.Find(gem.Sprite) is null ? null : DiggerArt.Find(gem.FrameSprite))
        );
    }

    [Theory]
    [InlineData(
        "MainStages[1].FieldGems[0].Size",
        """{"X": 4, "Y": 4}""",
        "MainStages[1].FieldGems[0].Size [x: 4, y: 4] has no kind"
    )]
    [InlineData("LoopStages[0].FieldGems", "[]", "LoopStages[0].FieldGems is empty")]
    [InlineData("Bonuses", "[]", "MainStages[0].BonusCount needs a kind")]
    [InlineData("MainStages", "[]", "MainStages is empty")]
    [InlineData("LoopStages", "[]", "LoopStages is empty")]
    [InlineData("BonusesForMultiplier", "[]", "BonusesForMultiplier is empty")]
    [InlineData("BonusesForMultiplier[0]", "2147483647", "BonusesForMultiplier has a threshold")]
    [InlineData("ScoreConfigs", "[]", "ScoreConfigs is empty")]
    [InlineData("MainStages[0].BonusCount", "12", "MainStages[0] cannot be laid out")]
    [InlineData("MainStages[0].FieldSize.X", "2147483647", "MainStages[0].FieldSize [x: 2147483647, y: 4] must be")]
    public void An_unusable_balance_is_refused_in_one_line(string path, string value, string fault)
    {
        using var game = DiggerTests.Create();
        Change(game, path, value);
        game.Start($"Balance.{fault}").Player.SkipTo(37);
        game.Player.GoHome();
        Assert.Empty(game.Manager.Controllers);
    }

    [Fact]
    public void A_stage_without_room_is_replaced_by_the_first_also_after_a_restart()
    {
        using var game = DiggerTests.Create();
        Change(game, "MainStages[1].BonusCount", "30");
        DiggerTests.Begin(game).Score(50);
        game.Host.Expect("[Digger] generation failed");
        game.Host.Digger.SkipStage();
        var objects = game.Host.Digger.Record.FieldObjects;
        game.Host.Step();

        var digger = game.Start().Host.Digger;
        Assert.Equal(
            (1, true, new(5, 4)),
            (digger.Record.StageIndex, digger.Record.GenerationFailed, digger.FieldSize)
        );
        Assert.Equal(objects, digger.Record.FieldObjects);
        Assert.Equal(digger.Config.Balance.MainStages[0].Decors, digger.GetFrames().Decors);
    }

    [Theory]
    [InlineData("MainStages[1].FieldGems[0].Size", """{"X": 2, "Y": 2}""", 1)]
    [InlineData("Gems[0].ID", "\"renamed\"", 1)]
    [InlineData(
        "MainStages",
        """[{"__type": "DiggerStageConfig", "FieldSize": {"X": 2, "Y": 2}, "FieldGems": [{"Size": {"X": 1, "Y": 2}}]}]""",
        0
    )]
    public void ASavedFieldThatNoLongerFitsIsLaidOutAgainAndTheDigsStay(string path, string value, int stage)
    {
        using var game = DiggerTests.Start();
        game.Score(20);
        game.Host.Digger.SkipStage();
        game.Host.Digger.TryOpenCell(Position2Int.Zero, out _);
        game.Host.Step();
        Change(game, path, value);

        var digger = game.Start().Host.Digger;
        Assert.Equal((stage, 6 + 20 - 9 - 1), (digger.Record.StageIndex, digger.ItemScore));
        Assert.Empty(digger.Record.UnlockedCells);
        Assert.True(digger.FieldModel.Load(digger.CurrentStageConfig));
    }

    static void Change(EventGame game, string path, string value)
    {
        var config = Json.Parse(File.ReadAllText(Path.Combine(game.Calendar.Folder, ConfigPath)));
        config.SelectToken($"DiggerConfig.Balance.{path}")!.Replace(Json.Parse($"{{\"Value\": {value}}}")["Value"]!);
        game.Calendar.Write(ConfigPath, config.ToString());
    }

    /// <summary>Always picks the second choice, if there is one.</summary>
    sealed class ScriptedRandom : Random
    {
        public List<int> Ranges { get; } = [];

        public override int Next(int maxValue)
        {
            Ranges.Add(maxValue);
            return Math.Min(1, maxValue - 1);
        }
    }
}

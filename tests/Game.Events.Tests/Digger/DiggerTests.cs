using System.Numerics;
using Engine.Graphics;
using Game.Economy.Offers;
using Game.Events.Digger;
using Game.Items;
using Game.Tutorials;
using Game.Tutorials.UI;
using Newtonsoft.Json.Linq;
using Xunit;
using static Game.Events.Digger.DiggerFieldObjectType;

namespace Game.Events.Tests.Digger;

public sealed class DiggerLifeTests : FeatureLifeTests
{
    public override Type ModelType => typeof(DiggerModel);
    protected override string CampaignType => "Digger";
    protected override int Level => 37;
    protected override int Days => 5;
    protected override string[] StartButtons => ["digger.welcome.start"];
    protected override string PrizeSource => DiggerModel.Source;
    protected override int Prize => 30;
    protected override bool GoesOnAfterWrongClock => true;

    protected override EventGame Create() => DiggerTests.Create(hasTutorials: false);

    protected override void Earn(EventGame game)
    {
        game.Score(3);
        game.Host.Digger.SkipStage();
    }
}

public sealed class DiggerTests
{
    [Fact]
    public void A_won_level_pays_digs_and_the_start_digs_come_once()
    {
        using var game = Start();
        game.Player.EnterLevel();
        game.Host.WinLevel();
        Assert.Equal(6 + 4, game.Host.Digger.ItemScore);
        Assert.Equal(4, Convert.ToInt32(Assert.Single(game.Host.Events("digger_currency_hoard"))["amount"]));
        Assert.Equal(6 + 4, game.Start().Host.Digger.ItemScore);
    }

    [Fact]
    public void Bonuses_raise_the_multiplier_of_one_stage_and_its_prize()
    {
        using var game = Start();
        var digger = game.Host.Digger;
        game.Score(200);
        while (digger.Record.StageIndex < 3)
            digger.SkipStage();
        var steps = digger
            .ClosedCells(Bonus)
            .Select(cell =>
                digger.TryOpenCell(cell, out _) ? (digger.Record.Multiplier, digger.Record.BonusesCount) : default
            );
        Assert.Equal([(1, 1), (2, 0), (2, 1), (2, 2), (3, 0)], steps.ToList());

        digger.SkipStage();
        Assert.Equal((4, 1, 0), (digger.Record.StageIndex, digger.Record.Multiplier, digger.Record.BonusesCount));
        var completed = game.Host.Events("digger_stage_complete").Last();
        Assert.Equal(
            "Stage_4 3 4",
            $"{completed["stage"]} {completed["reward_multiplier"]} {completed["hidden_object_collect"]}"
        );
        game.Host.Step();
        game.Start().CloseWindows();
        Assert.Equal(30 + 40 + 50 + 3 * 60, game.PaidBy(DiggerModel.Source));
        Assert.Equal(3, game.PaidBy(DiggerModel.Source, GameItems.MoreBelt));
    }

    [Fact]
    public void The_loop_screen_shows_the_last_multiplier_and_only_the_main_stages_count_as_completed()
    {
        using var game = Start();
        var digger = game.Host.Digger;
        var counter = game.Host.Services.Create<CompletionCounter>();
        game.Score(200);
        while (digger.Record.StageIndex < 4)
            digger.SkipStage();
        Open(game);
        game.Host.DigOut(Bonus, 2);
        game.Host.DigOut(Gem);
        game.Host.Until(() => game.Host.FindAll<DiggerLoopResultScreen>().Count == 1);
        Assert.Null(digger.OpenWindow);
        Assert.Equal(2, game.Windows.OfType<DiggerResultScreenModel>().Single().Multiplier);
        game.CloseWindows();
        Assert.Equal(300, game.PaidBy(DiggerModel.Source));

        digger.SkipStage();
        digger.SkipStage();
        Assert.Equal((2, 0, 1), (digger.Record.LoopIndex, digger.Record.StageIndex, counter.Count));
        Assert.Equal(3, game.Host.Events("digger_start").Count());
    }

    [Fact]
    public void Without_digs_nothing_opens_and_the_offer_can_be_bought_again()
    {
        using var game = Start();
        Open(game);
        for (var i = 0; i < 2; i++)
        {
            game.Score(-game.Host.Digger.ItemScore);
            Assert.Equal(0, game.Host.Find<DiggerScoreView>().Digs);
            game.Host.Dig(Position2Int.Zero);
            game.Host.Until(() => game.Host.FindAll<OfferWindow>().Count == 1);
            game.Host.Step(40);
            game.Host.Click(game.Host.Find<Economy.WebStore.PurchaseButton>());
            game.Host.Step(60);
            game.Host.Press(Key.Enter);
            game.Host.Click("rewardScreen.action");
            game.Host.Step(240);
            Assert.Equal(25, game.Host.Find<DiggerScoreView>().Digs);
        }
        Assert.Empty(game.Host.Digger.Record.UnlockedCells);
        Assert.All(game.Host.Events("digger_currency_hoard"), hoard => Assert.Equal("offer", hoard["source"]));
    }

    [Fact]
    public void Fast_clicks_through_a_stages_end_spend_one_dig_per_cell_and_leave_no_view()
    {
        using var game = Start();
        var (host, digger) = (game.Host, game.Host.Digger);
        game.Score(94);
        Open(game);
        var last = digger.ClosedCells(Gem)[^1];
        var bonus = digger.ClosedCells(Bonus)[^1];
        var field = host.Find<DiggerMainWindow>().FieldPanel;
        var points = digger
            .FieldSize.Cells()
            .OrderBy(cell => (cell == last, cell == bonus))
            .Select(cell => field.GetCellUI(cell)!.ViewBox)
            .Select(box => (box.Min + box.Max) / 2)
            .ToList();
        foreach (var point in points.SelectMany(point => new[] { point, point }).Concat(points.Take(5)))
            host.Click(point);

        // The bonus was still being uncovered at the last gem, and belongs to the stage that is shown.
        host.Until(() => host.FindAll<DiggerStageResultScreen>().Count == 1);
        Assert.Equal(2, host.Find<DiggerCurrentBoxView>().Multiplier);
        host.Step(150);
        host.Click("rewardScreen.action");
        host.Step(120);

        Assert.Equal((80, 80), (digger.ItemScore, host.Find<DiggerScoreView>().Digs));
        Assert.Equal(60, game.PaidBy(DiggerModel.Source));
        Assert.Equal(1, host.Find<DiggerCurrentBoxView>().Multiplier);
        Assert.Equal(30, host.FindAll<DiggerFieldCellUI>().Count);
        Assert.DoesNotContain(host.FindAll<DiggerPiece>(), piece => piece.Sorting != null);
    }

    [Fact]
    public void A_kill_after_any_click_keeps_the_field_and_pays_the_prize_once()
    {
        using var game = Start();
        game.Score(14);
        Open(game);
        var layout = game.Host.Digger.Record.FieldObjects.Values.Select(data => data.Position).ToList();
        var coins = game.Player.CountOf(GameItems.Coins);
        var states = game.Installation.RecordWrites(() =>
        {
            game.Host.DigOut(Gem);
            game.Host.Until(() => game.Host.FindAll<DiggerStageResultScreen>().Count == 1);
            game.CloseWindows();
        });

        HashSet<int> seen = [];
        foreach (var files in states.DistinctBy(files => Convert.ToHexString(files[Profile.FILE_NAME])))
        {
            game.Installation.Files = files;
            game.Start().CloseWindows();
            var (record, spent) = (game.Host.Digger.Record, 20 - game.Host.Digger.ItemScore);
            seen.Add(spent);
            Assert.Equal(spent == 9 ? (1, 0) : (0, spent), (record.StageIndex, record.UnlockedCells.Count));
            Assert.Equal(spent == 9 ? 30 : 0, game.Player.CountOf(GameItems.Coins) - coins);
            if (spent < 9)
                Assert.Equal(layout, record.FieldObjects.Values.Select(data => data.Position));
        }
        Assert.Superset(Enumerable.Range(1, 9).ToHashSet(), seen);
    }

    [Fact]
    public void Cells_and_objects_are_saved_as_arrays_with_numbers_for_kinds()
    {
        using var game = Start();
        game.Host.Digger.TryOpenCell(new(2, 1), out _);
        game.Installation.Quit();
        var saved = Json.Parse(game.Installation.Read(Profile.FILE_NAME)).SelectToken("$..Digger.Digger[0]")!;

        Assert.Equal("""[{"X":2,"Y":1}]""", saved["UnlockedCells"]!.ToString(Newtonsoft.Json.Formatting.None));
        var gem = (JObject)saved["FieldObjects"]![0]!;
        Assert.Equal(
            ["Key", "ObjectId", "Position", "Size", "ObjectType", "IsUnlocked"],
            gem.Properties().Select(p => p.Name)
        );
        Assert.Equal("gem_0 2 1", $"{gem["Key"]} {gem["ObjectType"]} {saved["Status"]}");
    }

    [Fact]
    public void Eight_wins_a_day_finish_the_main_stages()
    {
        using var game = Start();
        var digger = game.Host.Digger;
        var random = new Random(1);
        var needed = Enumerable.Range(0, 40).Select(_ => PlayMainStages()).ToList();
        TestContext.Current.SendDiagnosticMessage(
            $"Digs needed: {needed.Min()} to {needed.Max()}, mean {needed.Average()}"
        );

        Assert.InRange(needed.Average(), 115, 140);
        Assert.All(needed, digs => Assert.True(digs <= 6 + 5 * 8 * 4));

        // Digs beside a gem that has been hit, and otherwise anywhere.
        int PlayMainStages()
        {
            digger.BuildCheats().OfType<CheatItem.Button>().First(button => button.Label == "Start Main").Execute(null);
            game.Score(200 - digger.ItemScore);
            while (digger.Record.LoopIndex == 0)
            {
                var open = digger.Record.UnlockedCells;
                var hits = digger
                    .Record.Gems.Where(gem => !gem.IsUnlocked)
                    .SelectMany(gem => gem.Cells())
                    .Intersect(open)
                    .ToList();
                var closed = digger.FieldSize.Cells().Except(open).ToList();
                var near = closed.FindAll(cell =>
                    hits.Exists(hit => Math.Abs(hit.X - cell.X) + Math.Abs(hit.Y - cell.Y) == 1)
                );
                var choices = near.Count > 0 ? near : closed;
                Assert.True(digger.TryOpenCell(choices[random.Next(choices.Count)], out _));
            }
            return 200 - digger.ItemScore;
        }
    }

    [Fact]
    public void The_start_tutorial_needs_a_dig_and_holds_escape_until_its_end()
    {
        using var game = Begin(Create(hasTutorials: true));
        var (host, digger) = (game.Host, game.Host.Digger);
        game.Score(-6);
        Open(game);
        Assert.Empty(host.FindAll<TutorialVeil>());
        game.Score(1);
        game.CloseWindows();

        Open(game);
        host.Press(Key.Escape);
        var target = digger.Record.Gems.First().Position;
        var other = host.Find<DiggerMainWindow>().FieldPanel.GetCellUI(target + Position2Int.One)!.ViewBox;
        host.Click((other.Min + other.Max) / 2);
        host.Dig(target);
        host.Step(60);
        host.Click(new Vector2(540, 100));
        host.Step(30);
        Assert.Equal([target], digger.Record.UnlockedCells);
        Assert.True(game.Player.Get<TutorialManager>().IsCompleted<DiggerStartTutorial>());
        Assert.True(game.Player.Get<TutorialManager>().IsActive<DiggerMultiplierTutorial>());

        // The second tutorial only waits, so Escape works and ends it without completing it.
        host.Press(Key.Escape);
        host.Step(30);
        Assert.Null(digger.OpenWindow);
        Assert.False(game.Player.Get<TutorialManager>().IsActive<ITutorialScript>());
        Assert.False(game.Player.Get<TutorialManager>().IsCompleted<DiggerMultiplierTutorial>());

        game.Score(1);
        Open(game);
        game.Host.DigOut(Bonus, 1);
        game.Host.Step(60);
        Assert.Single(game.Host.FindAll<TutorialVeil>());
        game.Host.Step(240);
        Assert.Empty(game.Host.FindAll<TutorialVeil>());
        Assert.True(game.Player.Get<TutorialManager>().IsCompleted<DiggerMultiplierTutorial>());
    }

    [Fact]
    public void An_end_during_the_last_gem_waits_for_its_prize_and_then_closes_the_field()
    {
        using var game = Start();
        game.Score(3);
        Open(game);
        game.Host.DigOut(Gem);
        game.Jump(TimeSpan.FromDays(5));
        Assert.Empty(game.Host.FindAll<DiggerFinalWindow>());
        game.Host.Step(120);
        game.Host.Click("rewardScreen.action");
        game.Host.Click("event.continue");
        game.Host.Until(() => game.Host.FindAll<DiggerMainWindow>().Count == 0);
        Assert.Equal(30, game.PaidBy(DiggerModel.Source));
        Assert.Single(game.Host.Events("digger_complete"));
    }

    [Fact]
    public void The_last_day_reminds_of_unused_digs_and_the_end_says_that_they_are_gone()
    {
        using var game = Start();
        Open(game);
        Assert.False(Shows("digger.main.ending"));
        game.Jump(TimeSpan.FromDays(4.5));
        Assert.True(Shows("digger.main.ending"));
        game.Jump(TimeSpan.FromDays(0.5));
        game.Host.Until(() => Shows("digger.final.unused"));
        Assert.Equal("Unused picks have expired: 6", Words("digger.final.unused"));

        bool Shows(string key) => game.Host.FindAll<Label>().Exists(label => label.Key == key && label.Alpha > 0);

        string Words(string key) => game.Host.Find<Label>(label => label.Key == key).Words;
    }

    [Fact]
    public void The_reminder_is_planned_for_the_middle_of_a_started_run()
    {
        using var game = Create().StartAtHome(37);
        var producer = game.Host.Services.Create<DiggerNotificationProducer>();
        game.WaitForWindow();
        Assert.Empty(producer.ProduceNotification());
        game.CloseWindows();
        var middle = game.Model!.Campaign.Distribution.MainFrom + 60 * TimeMachine.HOUR_IN_S;
        Assert.Equal(middle, Assert.Single(producer.ProduceNotification()).Schedule.From);
        game.Jump(TimeSpan.FromDays(3));
        Assert.Empty(producer.ProduceNotification());
    }

    internal static EventGame Create(bool hasTutorials = false) =>
        new(typeof(DiggerModel), DiggerPlay.Row, project => project.Get<TutorialSwitch>().IsEnabled = hasTutorials);

    internal static EventGame Start() => Begin(Create());

    /// <summary>Starts the run by closing its welcome.</summary>
    internal static EventGame Begin(EventGame game)
    {
        game.StartAtHome(37).WaitForWindow();
        game.CloseWindows();
        game.Host.Digger.Record.InfoWindowShow = true;
        return game;
    }

    static void Open(EventGame game)
    {
        game.Host.Digger.Click();
        game.Host.Step(90);
    }

    sealed class CompletionCounter
    {
        public int Count { get; private set; }

        [EventHandler(EventCounterEvent.UPDATE)]
        void OnCounted(EventCounterEvent e) => Count += e.EventName == EventCounterEvent.EventCompleted ? 1 : 0;
    }
}

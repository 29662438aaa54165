using Game.Badges;
using Game.Items;
using Game.Meta.LiveOps;
using Game.Ports;
using Game.Widgets;
using Xunit;

namespace Game.Testing;

/// <summary>
/// The life that all features share, with the shipped content. Each feature adds a row: a subclass in its own folder.
/// A row overrides a test that does not apply to it.
/// </summary>
public abstract class FeatureLifeTests
{
    public abstract Type ModelType { get; }

    /// <summary>The campaign's type in the calendar.</summary>
    protected abstract string CampaignType { get; }
    protected virtual string Content => CampaignType;

    /// <summary>The number on the play button from which the feature starts.</summary>
    protected abstract int Level { get; }

    /// <summary>The length of the main phase, or 0 for a permanent campaign, whose result comes the next day.</summary>
    protected virtual int Days => 4;

    /// <summary>The text keys of the buttons that start the feature, in order.</summary>
    protected virtual string[] StartButtons => [];

    /// <summary>Whether the feature stays inactive until the first of those buttons is pressed.</summary>
    protected virtual bool WaitsForStartButton => StartButtons.Length > 0;

    /// <summary>Whether a start window that was interrupted opens again by itself.</summary>
    protected virtual bool RepeatsStartWindow => WaitsForStartButton;

    protected virtual string[] Signals => ["INSTANCED", "ACTIVATED", "COMPLETED", "CONCLUDED"];

    /// <summary>Whether a run that a clock far ahead has ended goes on once the clock is right, as it sells goods of its own.</summary>
    protected virtual bool GoesOnAfterWrongClock => false;

    /// <summary>The source of the prize's transaction.</summary>
    protected abstract string PrizeSource { get; }

    /// <summary>The coins that <see cref="Earn"/> wins in the end.</summary>
    protected abstract int Prize { get; }

    [Fact]
    public virtual void PaysOnceAcrossARestart()
    {
        using var game = StartAndEarn();
        var model = game.Start().Model;
        PassEnd(game);
        game.CloseWindows();
        AssertEnded(game, model, Prize);
    }

    [Fact]
    public virtual void EndsWithoutAWindowIfItNeverStarted()
    {
        Assert.SkipWhen(Days == 0, "A permanent campaign never ends");
        using var game = Create().Start();
        game.Player.SkipTo(WaitsForStartButton ? Level : Level - 1);
        game.Player.EnterLevel();
        var model = game.Model;
        PassEnd(game);
        game.Player.GoHome();
        game.CloseWindows();
        Assert.DoesNotContain(game.Windows, game.IsOwn);
        Assert.Equal(0, game.PaidBy(PrizeSource));
        AssertNothingIsLeft(game, model);
    }

    [Fact]
    public virtual void StartAndResultComeBackAfterAStateChange()
    {
        using var game = Create().StartAtHome(Level);
        if (RepeatsStartWindow)
        {
            game.WaitForWindow();
            game.Player.EnterLevel();
            Assert.False(game.Model!.IsActive);
            game.Player.GoHome();
        }
        Begin(game);
        var model = game.Model;
        Earn(game);
        PassEnd(game);
        game.Player.EnterLevel();
        game.Player.GoHome();
        game.CloseWindows();
        AssertEnded(game, model, Prize);
    }

    [Fact]
    public virtual void PaysAResultThatFellDueDuringALevelBeforeQuitting()
    {
        using var game = StartAndEarn();
        game.Player.EnterLevel();
        game.Host.Step(150);
        var shown = game.Windows.Count;
        PassEnd(game);
        if (Days > 0)
            Assert.Equal(shown, game.Windows.Count); // The result waits until the player is home.
        var model = game.Start().Model;
        game.CloseWindows();
        AssertEnded(game, model, Prize);
    }

    [Fact]
    public virtual void PaysOnceIfTheClockWasAheadForAWhile()
    {
        Assert.SkipWhen(Days == 0, "A permanent campaign never ends");
        using var game = StartAndEarn();
        PassEnd(game);
        game.CloseWindows();
        game.Jump(TimeSpan.FromDays(-Days));
        game.Start().CloseWindows();
        Assert.Equal(GoesOnAfterWrongClock, game.Model is { IsActive: true });
        PassEnd(game);
        game.CloseWindows();
        Assert.Equal(Prize, game.PaidBy(PrizeSource));
    }

    [Fact]
    public virtual void PaysOnceIfKilledAtAnyMomentOfTheResult()
    {
        using var game = StartAndEarn();
        game.Player.EnterLevel();
        var before = game.Player.CountOf(GameItems.Coins) - game.PaidBy(PrizeSource);
        var states = game.Installation.RecordWrites(() =>
        {
            PassEnd(game);
            game.Player.GoHome();
            game.CloseWindows();
        });
        var distinct = states.DistinctBy(files => Convert.ToHexString(files[Profile.FILE_NAME])).ToList();
        Assert.NotEmpty(distinct);
        foreach (var files in distinct)
        {
            game.Installation.Files = files;
            game.Transactions.Clear();
            game.Start().CloseWindows();
            var others = game.Transactions.Select(t => t.Source).Distinct().Where(source => source != PrizeSource);
            Assert.Equal(
                Prize,
                game.Player.CountOf(GameItems.Coins) - others.Sum(source => game.PaidBy(source!)) - before
            );
        }
    }

    /// <summary>Does what wins <see cref="Prize"/>. The feature is active and the player is at home.</summary>
    protected abstract void Earn(EventGame game);

    /// <summary>Creates the game, which has not been started yet.</summary>
    protected virtual EventGame Create()
    {
        var times = Days > 0 ? $""", "Start": 0, "Every": 1000, "Days": {Days}""" : "";
        return new(ModelType, $$"""{"Type": "{{CampaignType}}", "Content": "{{Content}}"{{times}}}""");
    }

    /// <summary>Starts the feature from the home screen and closes its windows.</summary>
    protected virtual void Begin(EventGame game)
    {
        foreach (var button in StartButtons)
        {
            game.WaitForWindow();
            game.Host.Click(button);
        }
        game.Host.Step(60);
        game.CloseWindows();
        Assert.True(game.Model?.IsActive);
    }

    protected virtual void PassEnd(EventGame game) => game.Jump(TimeSpan.FromDays(Math.Max(1, Days)));

    EventGame StartAndEarn()
    {
        var game = Create().StartAtHome(Level);
        Begin(game);
        Earn(game);
        game.Host.Step();
        return game;
    }

    void AssertEnded(EventGame game, CampaignFeatureModel? model, int prize)
    {
        Assert.Equal(prize, game.PaidBy(PrizeSource));
        Assert.Equal(Signals, game.Signals.Distinct());
        if (Days > 0)
            AssertNothingIsLeft(game, model);
        else
            Assert.Equal(ContentMutex.None, game.Model!.Campaign.Mutex);
    }

    static void AssertNothingIsLeft(EventGame game, CampaignFeatureModel? model)
    {
        game.Host.Until(() => game.Manager.Controllers.Count == 0);
        Assert.DoesNotContain(game.Host.Get<ItemManager>().Providers, provider => provider is LiveEventItemProvider);
        Assert.DoesNotContain(game.Host.Get<IWidgetDisplayManager>().GetWidgets(), widget =>
            widget is FeatureWidgetModel
        );
        if (model == null)
            return;
        Assert.True(model.IsDisposed);
        Assert.Equal(ContentMutex.None, model.Campaign.Mutex);
        Assert.False(game.Host.Get<BadgeDisplayManager>().HasNotify(model.ID));
    }
}

public sealed class FeatureRowTests
{
    [Fact]
    public void Every_manager_has_a_row()
    {
        var tests = typeof(FeatureRowTests).Assembly;
        var rows = tests
            .GetTypes()
            .Where(type => type.IsSubclassOf(typeof(FeatureLifeTests)) && !type.IsAbstract)
            .Select(type => ((FeatureLifeTests)Activator.CreateInstance(type)!).ModelType)
            .ToList();
        var managers = ReflectionUtils
            .GetAllTypesOf<FeatureManager>()
            .Where(type => !type.IsAbstract && $"{type.Assembly.GetName().Name}.Tests" == tests.GetName().Name);
        using var player = Player.Launch();
        Assert.All(managers, type =>
            Assert.Contains(rows, ((FeatureManager)player.Host.Services.Get(type)).ModelType.IsAssignableFrom)
        );
    }
}

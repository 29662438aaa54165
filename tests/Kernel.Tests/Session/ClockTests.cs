using Kernel.Session;
using Kernel.Tests.Level;

namespace Kernel.Tests.Session;

public sealed class ClockTests
{
    readonly TestLevel _level = new();

    public ClockTests() => _level.Container("0:1 1:0");

    [Theory]
    [InlineData("as the level wants it", 2, 1, 0, 2)]
    [InlineData("a level without a speed", 0, 1, 0, 1)]
    [InlineData("the player wants it faster", 0.5f, 1, 1, 1)]
    [InlineData("beginners have faster steps", 1, 0, 0, 2)]
    [InlineData("a stored speed that doesn't exist", 1, 1, 7, 3)]
    public void The_level_runs_at(string what, float levelSpeed, int wins, int stored, float expected)
    {
        _level.Data.ConveyorSpeed = levelSpeed;
        using var session = new TestSession(_level.Data, session =>
        {
            session.Progression.GlobalLevelID = wins;
            session.Host.Get<ProfileManager>().Get<StorageProfile>().Set("GameSpeedManager", stored);
        }).Begin();
        session.Host.Step();

        Assert.True(expected == session.Get<GameplayTimeManager>().LastModifier, what);
    }

    [Fact]
    public void Nothing_moves_and_no_time_counts_while_any_window_is_open()
    {
        using var session = new TestSession(_level.Data).Begin();
        var (clock, watch) = (session.Get<GameplayTimeManager>(), session.Get<GamePlayStopWatch>());
        var (first, second) = (new SelectLanguageWindowModel(), new SelectLanguageWindowModel());
        var ticks = 0;
        clock.OnGameTick += _ => ticks++;
        var before = watch.Elapsed;

        Tell(WindowEvent.SHOW_PREPARATION, first);
        Tell(WindowEvent.SHOW_INITIATION, first);
        Tell(WindowEvent.SHOW_PREPARATION, second); // ends before it ever shows
        session.Host.Step(60);
        Tell(WindowEvent.HIDE_COMPLETION, second);
        session.Host.Step(60);
        Assert.Equal((1, before), (ticks, watch.Elapsed)); // The pause itself raises a tick of 0.

        Tell(WindowEvent.HIDE_COMPLETION, first);
        session.Host.Step(61);
        Assert.Equal(62, ticks);
        Assert.Equal(before + 1, watch.Elapsed, 0.02f);
        watch.Crown();
        session.Host.Step(60);
        Assert.Equal(before + 1, watch.Elapsed, 0.02f);

        void Tell(string type, WindowModel window) =>
            session.Host.Get<EventDispatcher>().Dispatch(new WindowEvent(type, typeof(SelectLanguageWindow), window));
    }

    [Fact]
    public void A_modifier_can_be_removed_by_its_type()
    {
        _level.Data.ConveyorSpeed = 2;
        using var session = new TestSession(_level.Data, session => session.Progression.GlobalLevelID = 1).Begin();
        var clock = session.Get<GameplayTimeManager>();

        clock.RemoveModifier<GameplayConveyorSpeedModifier>();
        session.Host.Step();

        Assert.Equal(1, clock.LastModifier);
    }

    [Fact]
    public void The_speed_button_goes_round_and_is_remembered()
    {
        using var session = new TestSession(_level.Data).Begin();
        var speed = session.Get<GameSpeedManager>();
        var shown = new List<int>();
        speed.OnGameSpeedChanged += shown.Add;

        for (var i = 0; i < 4; i++)
            speed.ChangeSpeed();

        Assert.Equal([1, 2, 0, 1], shown);
        Assert.Equal(1, session.Host.Get<ProfileManager>().Get<StorageProfile>().GetInt("GameSpeedManager"));
    }

    [Theory]
    [InlineData(ApplicationEventSignal.PAUSE, ApplicationEventSignal.RESUME)]
    [InlineData(ApplicationEventSignal.FOCUS, ApplicationEventSignal.UNFOCUS)]
    public void No_time_counts_while_the_window_has_no_focus(string first, string second)
    {
        using var session = new TestSession(_level.Data).Begin();
        var watch = session.Get<GamePlayStopWatch>();
        var before = watch.Elapsed;

        foreach (var signal in new[] { ApplicationEventSignal.UNFOCUS, first, second })
            session.Host.Get<EventDispatcher>().Dispatch(new SignalEvent(signal));
        session.Host.Step(60);

        Assert.Equal(before, watch.Elapsed);
    }
}

/*
 * Boots the whole game in a HeadlessHost and follows it through start-up, restarts, state switches
 * and failed entries. Tests advance frames with Step or Until, and mostly wait for CoreState
 * through IsInState before they act. Starts counts start-ups from the log, which tells a finished
 * restart from one still to come. The small states at the end either load normally or throw at a
 * chosen moment of their life.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Empty;
using Game.Shell;
using Xunit;

namespace Game.Tests.Shell;

public class StartTests
{
    [Fact]
    public void The_first_screen_shows_the_start_from_0_to_100_percent_and_leads_into_the_first_state()
    {
        using var host = new HeadlessHost(GameInstaller.Install);
        var shown = new List<string>();
        // The cap of 600 frames ends the loop if CoreState is not reached, so a hanging start
        // fails in the assertions below.
        for (var i = 0; i < 600 && !IsInState<CoreState>(host); i++)
        {
            host.Step();
            // Only frames that show a percentage are recorded, which makes the first and last
            // entries the two ends of the progress display.
            if (host.FindAll<Label>().Find(label => label.Words.EndsWith('%')) is { } percent)
                shown.Add(percent.Words);
        }

        Assert.Equal(("0%", "100%"), (shown[0], shown[^1]));
        Assert.Contains(host.Lines, line => line.Contains("Launcher") && line.Contains("Splashscreen.EndOfFrame"));
        Assert.Empty(host.FindAll<InitialLoadingScreen>());
        // The loading screen must also give input back; the click on the pause button proves it by
        // opening a window.
        Assert.False(host.Loop.Input.IsBlocked);
        host.Click(host.Find<SquareButton>(button => button.Sign == Sign.Pause));
        host.Until(() => host.FindAll<WindowFrame>().Count == 1);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void A_window_requested_during_start_up_opens_in_the_first_state(int frames)
    {
        using var host = new HeadlessHost(GameInstaller.Install);
        // With 0 the window is requested before any frame is stepped, with 3 while the start is
        // under way.
        host.Step(frames);
        var alert = host.Get<WindowManager>().Show(new AlertWindowModel("button.ok"));

        host.Until(() => alert.ShowCompletion.IsDone);
        // The request is held back rather than dropped: it completes only once CoreState is
        // current and no switch runs.
        Assert.True(alert.ShowCompletion.Succeeded && IsInState<CoreState>(host));
    }

    [Fact]
    public void The_log_console_opens_on_F12_and_filters_its_lines()
    {
        using var host = new HeadlessHost(GameInstaller.Install);
        host.Until(() => IsInState<CoreState>(host));
        // The braces must come through literally and not be taken for placeholders of a message
        // template.
        Log.Warning("[Test] A line with {braces}");
        host.Press(Key.F12);
        host.Click("Warnings");
        host.Click("Copy");
        Assert.Contains("A line with {braces}", host.Get<IPlatform>().Clipboard);
        // Copy takes the filtered lines only, so the start message, which is no warning, must be
        // missing.
        Assert.DoesNotContain("[Launcher] Start!", host.Get<IPlatform>().Clipboard);

        host.Press(Key.Escape);
        Assert.False(host.Get<DebugConsole>().IsOpen);
    }

    [Fact]
    public void A_restart_waits_for_the_switch_that_runs_and_two_at_once_are_one()
    {
        using var host = new HeadlessHost(GameInstaller.Install);
        var restart = new SignalEvent(ApplicationEventSignal.RESTART);
        host.Until(() => IsInState<CoreState>(host));
        host.Get<IGameStateManager>().Enter<EmptyState, DefaultTransition>().Forget();
        // One frame gets the switch to EmptyState going, so that both restart signals arrive in
        // the middle of it.
        host.Step();

        host.Get<EventDispatcher>().Dispatch(restart);
        host.Get<EventDispatcher>().Dispatch(restart);
        // The first boot already counts as one start, so 2 means a single restart.
        host.Until(() => Starts(host) == 2);
        host.Until(() => IsInState<CoreState>(host));
        // Another 60 frames give a wrongly queued second restart time to show up as a third start.
        host.Step(60);

        Assert.Equal(2, Starts(host));
        Assert.True(IsInState<CoreState>(host));
    }

    [Fact]
    public void The_loading_screen_of_a_restart_shows_a_hint_in_the_players_language()
    {
        using var host = new HeadlessHost(GameInstaller.Install);
        host.Until(() => IsInState<CoreState>(host));
        host.Get<EventDispatcher>().Dispatch(new SignalEvent(ApplicationEventSignal.RESTART));
        host.Until(() => host.FindAll<InitialLoadingScreen>().Count == 1);
        // The label is recognised by its localization key, so the check holds whichever hint and
        // language are shown.
        Assert.Contains(host.FindAll<Label>(), label => label.Key?.StartsWith("loading.hint") == true);
    }

    [Fact]
    public void Each_state_brings_its_own_canvas_design()
    {
        var wide = CanvasDesign.Filling(new(1920, 1080));
        using var player = new Player(project =>
            project.Bind(
                new GameStateConfig(nameof(WideState), "Wide", () => new Element { new UIPool() }, _ => { })
                {
                    Design = wide,
                }
            )
        );
        var host = player.Host;
        var levelDesign = host.Canvas.Design;

        host.Until(host.Get<IGameStateManager>().Enter<WideState, DefaultTransition>());
        host.Resize(1000, 500);
        // A 1000 by 500 window is twice as wide as high. The design keeps its height of 1080, and
        // the width grows from 1920 to 2 * 1080 = 2160.
        Assert.Equal(new(2160, 1080), host.Canvas.Size);

        host.Until(host.Get<IGameStateGateway>().EnterCore(new CoreStateParams(new GameParams(0, "test")), default));
        // Going back to the level must bring back the level's design, not leave the wide one in
        // force.
        Assert.Equal(levelDesign, host.Canvas.Design);
    }

    [Theory]
    [InlineData(false, "The level is torn")]
    [InlineData(true, "The level is torn")]
    [InlineData(true, "[GameState(BrokenState)] config not found")]
    public void A_failed_state_entry_leads_to_a_usable_screen(bool isAtStart, string message)
    {
        using var host = new HeadlessHost(project =>
        {
            GameInstaller.Install(project);
            var config = new GameStateConfig(
                nameof(BrokenState),
                "Broken",
                () => new Element { new Backdrop() },
                _ => { }
            );
            // The case whose message names BrokenState is the one about a missing config, so the
            // config is left unbound there. In the other cases it is bound and the entry fails
            // later, in LoadResources.
            if (!message.Contains(nameof(BrokenState)))
                project.Bind(config);
        });
        var states = host.Get<IGameStateManager>();
        host.Until(() => IsInState<CoreState>(host));
        // Going back to InitState first lets the failure happen under the initial loading screen,
        // as it would during a start.
        if (isAtStart)
            host.Until(states.Enter<InitState, InitialTransition>());
        // Read after the optional trip to InitState, since that entry may log a start of its own.
        var starts = Starts(host);
        host.Expect($"BrokenState could not be entered: {message}");

        var entry = isAtStart
            ? states.Enter<BrokenState, LoadingTransition>()
            : states.Enter<BrokenState, DefaultTransition>();
        host.Until(() => entry.IsCompleted);
        // The caller sees a cancelled task, not a faulted one; the error itself goes to the log,
        // and EmptyState takes the place of the broken state.
        Assert.True(entry.IsCanceled);
        Assert.True(IsInState<EmptyState>(host));
        Assert.True(host.FindAll<DefaultLoadingScreen>().Count + host.FindAll<InitialLoadingScreen>().Count == 0);

        host.Click("Start again");
        host.Until(() => Starts(host) > starts);
        host.Until(() => IsInState<CoreState>(host));
        Assert.Empty(host.FindAll<WindowFrame>());
    }

    [Fact]
    public void A_restart_from_a_state_that_fails_to_end_leads_to_a_usable_screen()
    {
        using var host = new HeadlessHost(project =>
        {
            GameInstaller.Install(project);
            project.Bind(
                new GameStateConfig(nameof(StuckState), "Stuck", () => new Element { new UIPool() }, _ => { })
            );
        });
        host.Until(() => IsInState<CoreState>(host));
        host.Until(host.Get<IGameStateManager>().Enter<StuckState, DefaultTransition>());
        // The error names InitState, the state being entered, although the exception comes from
        // unloading StuckState.
        host.Expect("InitState could not be entered: The level is stuck");
        host.Get<EventDispatcher>().Dispatch(new SignalEvent(ApplicationEventSignal.RESTART));

        host.Click("Start again");
        host.Until(() => IsInState<CoreState>(host));
        Assert.Empty(host.FindAll<WindowFrame>());
    }

    [Fact]
    public void The_music_of_a_state_without_a_scene_stays_silent()
    {
        using var host = new HeadlessHost(project =>
        {
            GameInstaller.Install(project);
            project.Bind(
                new GameStateConfig(
                    nameof(WideState),
                    "Broken",
                    () => throw new InvalidOperationException("The scene is torn"),
                    _ => { }
                )
                {
                    AudioConfigs = [new("audio/Level")],
                }
            );
        });
        host.Until(() => IsInState<CoreState>(host));
        host.Expect("WideState could not be entered: The scene is torn");

        var entry = host.Get<IGameStateManager>().Enter<WideState, DefaultTransition>();
        host.Until(() => entry.IsCompleted);
        // The extra frames leave time for music that starts late to be counted.
        host.Step(180);
        // One sound in total means that the track in the failed state's AudioConfigs was not added
        // to the mixer.
        Assert.Equal(1, host.Get<Mixer>().PlayingCount);
    }

    [Fact]
    public void A_seamless_switch_keeps_the_scene_and_the_tweens_of_surviving_objects()
    {
        using var host = new HeadlessHost(GameInstaller.Install);
        var states = host.Get<IGameStateManager>();
        host.Until(() => IsInState<CoreState>(host));
        host.Until(states.Enter<EmptyState, DefaultTransition>());
        var ground = host.Find<Backdrop>();
        var kept = host.Canvas.Object.AddChild();
        // This flag decides two things below: whether the object outlives a normal switch and
        // whether its tweens outlive a seamless one.
        kept.SurvivesSceneChange = true;
        var counting = host.Loop.Tweens.Start(new Tween(9, _ => { }) { Target = kept });
        var swaying = host.Loop.Tweens.Start(new Tween(9, _ => { }) { Target = ground });

        host.Until(states.Enter<EmptyState, SeamlessTransition>());
        Assert.Same(ground, host.Find<Backdrop>());
        // The seamless switch keeps the backdrop but still ends its tween, because the backdrop is
        // not marked as surviving. Only the tween on the marked object runs on.
        Assert.Equal((false, true), (counting.IsOver, swaying.IsOver));

        host.Until(states.Enter<EmptyState, DefaultTransition>());
        Assert.True(ground.IsDestroyed);
        Assert.False(kept.IsDestroyed);
    }

    [Fact]
    public void A_state_that_is_left_leaves_nothing_behind()
    {
        using var host = new HeadlessHost(GameInstaller.Install);
        host.Until(() => IsInState<CoreState>(host));
        // The baseline is taken after one re-entry, so both measurements describe a state reached
        // by the same kind of switch.
        var before = Change();
        for (var i = 0; i < 10; i++)
            Change();
        // Eleven switches lie between the two measurements, so even one leftover per switch would
        // show in the counts.
        Assert.Equal(before, Change());

        (int Components, int Handlers, int Tweens, int Waits, int Listeners) Change()
        {
            host.Until(host.Get<IGameStateManager>().Enter<CoreState, DefaultTransition>());
            // A few frames let the new state settle, so that the counts are taken at the same
            // point each time.
            host.Step(5);
            var loop = host.Loop;
            var components = host.FindAll<Component>().Count;
            return (
                components,
                host.Get<EventDispatcher>().Count,
                loop.Tweens.Count,
                loop.WaitCount,
                loop.Input.BackListenerCount
            );
        }
    }

    [Fact]
    public void Every_priority_that_a_feature_names_has_its_place()
    {
        var known = ActionPriorities.Table.Select(entry => entry.Action).ToHashSet();
        // Collects the public string constants of the marked types; IsLiteral skips fields that
        // are not compile-time constants.
        var named = ReflectionUtils
            .GetAllTypes()
            .Where(type => type.IsDefined(typeof(ActionPriorityAttribute), false))
            .SelectMany(type => type.GetFields())
            .Where(field => field.IsLiteral)
            .Select(field => (string)field.GetRawConstantValue()!)
            .ToList();
        // Without this check, a search that finds no constants would let the next assertion pass
        // with nothing compared.
        Assert.NotEmpty(named);
        Assert.Empty(named.Except(known));
        Assert.All(ActionPriorities.Table, entry => Assert.NotNull(ActionPriorities.Table.GetGroup(entry.Group)));
    }

    /// <summary>
    /// The current state alone is not enough, because a transition may still be running; both
    /// conditions together mean that the state is ready for use.
    /// </summary>
    static bool IsInState<TState>(HeadlessHost host) =>
        host.Get<IGameStateHolder>().CurrState == typeof(TState) && !host.Get<IGameStateManager>().IsSwitching;

    /// <summary>
    /// Relies on the wording of a log line, so changing that message breaks the tests that wait for
    /// a restart.
    /// </summary>
    static int Starts(HeadlessHost host) => host.Lines.Count(line => line.Contains("Prepare at InitState"));

    sealed class WideState : GameState<EmptyStateContext, EmptyStateController, EmptyHUD>;

    sealed class BrokenState : GameState<EmptyStateContext, EmptyStateController, EmptyHUD>
    {
        /// <summary>
        /// Thrown while entering, so the state never becomes usable.
        /// </summary>
        protected override Task LoadResources(IScope? scope) => throw new InvalidDataException("The level is torn");
    }

    sealed class StuckState : GameState<EmptyStateContext, EmptyStateController, EmptyHUD>
    {
        /// <summary>
        /// Thrown only on leaving, so the state can be entered normally and the next switch is the
        /// one that fails.
        /// </summary>
        protected override void UnloadResources() => throw new InvalidDataException("The level is stuck");
    }
}

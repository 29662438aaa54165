/*
 * These tests drive real window models through a headless host, which advances frames only when a
 * test steps it or waits on a condition. A test shows a model through `_ui.Windows`, steps the
 * host to a chosen stage, ends the window by key, click, hide or destroy, then compares the
 * recorded events and the counters for input blocks, back listeners, veils and handlers. The
 * nested window classes each provoke one behaviour: a normal life, a step that ignores
 * cancellation, or a failing initialization. `ProbeWindow.Calls` is static, so `Wait` has to clear
 * it before a window is shown.
 */
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Core.Tests.UI;

public sealed class WindowTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of this class for every test case, so each of the 50 rows from
    /// `Ends` starts with its own fixture and disposes it afterwards.
    /// </summary>
    readonly UIFixture _ui = new();

    HeadlessHost Host => _ui.Host;
    List<string> Events => _ui.Recorded.Events;

    public void Dispose() => _ui.Dispose();

    /// <summary>The frames cover creation, initialization, the opening animation and the open window.</summary>
    public static IEnumerable<TheoryDataRow<string, int>> Ends =>
        from how in (string[])["hide", "hide twice", "destroy", "hide, then destroy", "close the scene"]
        from frame in (int[])[0, 1, 2, 3, 4, 8, 15, 20, 30, 60]
        select new TheoryDataRow<string, int>(how, frame);

    /// <summary>
    /// The same expectations hold for 5 ways of ending at 10 frame counts. What may differ is
    /// whether the window had come into being by then, which `wasMade` captures.
    /// </summary>
    [Theory, MemberData(nameof(Ends))]
    public void A_window_ends_exactly_once_and_releases_everything_at_any_stage(string how, int frame)
    {
        // Taken before the window exists, as the baseline for the handler count at the end.
        var handlers = Host.Get<EventDispatcher>().Count;
        var model = new ProbeModel();
        // Must come before `Show`: `Wait` runs synchronously up to its await, so it clears the
        // shared call list and is already waiting when the window starts.
        var waiting = Wait(model);
        _ui.Windows.Show(model);
        Host.Step(frame);
        // If no event has been recorded by this frame, the window was not made yet, and the
        // assertions below expect no show, no hide and no `OnEnded` call.
        var wasMade = Events.Count > 0;

        if (how == "close the scene")
            _ui.Pool.Object.Destroy();
        else if (how == "destroy")
            model.Destroy();
        else
            _ui.Windows.Hide(model);
        // The second request follows with no frame in between, so it reaches a window whose hiding
        // has only just been asked for. It must not add a second HIDE_COMPLETION.
        if (how == "hide twice")
            _ui.Windows.Hide(model);
        if (how == "hide, then destroy")
        {
            // Three frames let the hiding get under way, so that the destruction interrupts it
            // instead of replacing it.
            Host.Step(3);
            model.Destroy();
        }
        Host.Until(waiting);
        // Extra frames give a late or repeated event the chance to appear before the events are
        // counted.
        Host.Step(60);

        Assert.True(model.IsDestroyed);
        // Recorded lines look like "StubbornWindow HIDE_COMPLETION", so only the part of the
        // constant after its dot is compared with the end of the line.
        Assert.Equal(wasMade ? 1 : 0, Events.Count(e => e.EndsWith(WindowEvent.SHOW_PREPARATION.Split('.')[1])));
        Assert.Equal(wasMade ? 1 : 0, Events.Count(e => e.EndsWith(WindowEvent.HIDE_COMPLETION.Split('.')[1])));
        // The order matters: the window's own `OnEnded` has to run before code awaiting
        // `HideCompletion` continues. As the whole list is compared, a stray focus call would fail
        // here too.
        Assert.Equal(wasMade ? ["ended", "caller goes on"] : ["caller goes on"], ProbeWindow.Calls);
        Assert.Equal(
            (0, 0, 0),
            (Host.Loop.Input.BlockCount, Host.Loop.Input.BackListenerCount, Host.Get<UIVeilManager>().Count)
        );
        Assert.Equal((0, 0), (Host.Loop.Tweens.Count, Host.Loop.WaitCount));
        Assert.False(_ui.Windows.IsAnyShown);
        // The remainder shows another window and searches beneath `Pool.Object`, which this case
        // has destroyed.
        if (how == "close the scene")
            return;

        var next = _ui.Windows.Show(new ProbeModel());
        Host.Until(() => next.ShowCompletion.Succeeded);
        // Inactive objects are counted as well, so a second window of the same type must not have
        // left an additional instance behind.
        Assert.Single(All<ProbeWindow>());
        Host.Press(Key.Escape);
        Host.Until(() => next.HideCompletion.Succeeded);
        Assert.InRange(Host.Get<EventDispatcher>().Count, handlers, handlers + 1); // The pooled window keeps its own.
    }

    [Fact]
    public void Queued_windows_open_in_turn_and_nested_windows_open_immediately()
    {
        // Both windows are requested before either is open, so the second has to wait in the queue
        // until the first has closed.
        var first = _ui.Windows.Show(new ProbeModel());
        var second = _ui.Windows.Show(new ProbeModel());
        Host.Until(() => first.ShowCompletion.Succeeded);
        var beside = _ui.Windows.Show(new OtherModel());
        Host.Until(() => beside.ShowCompletion.Succeeded);
        // `beside` was requested after `second` but while `first` was open, and it has overtaken
        // the queued window, which has not even begun.
        Assert.False(second.ShowInitiation.IsDone);
        // With two windows open there are two veils, but only one of them is opaque, so the
        // darkening does not add up.
        Assert.Equal([0, 1], Host.FindAll<UIVeil>().Select(veil => veil.Alpha));

        Host.Press(Key.Escape);
        Host.Until(() => beside.HideCompletion.Succeeded);
        Assert.Equal([1], Host.FindAll<UIVeil>().Select(veil => veil.Alpha));
        // One Escape closes the topmost window only. The next one closes `first`, and that lets
        // the queued window start.
        Assert.False(first.HideInitiation.IsDone);
        Host.Press(Key.Escape);
        Host.Until(() => second.ShowCompletion.Succeeded);

        Assert.Equal(
            [
                "Probe SHOW_PREPARATION",
                "Probe SHOW_INITIATION",
                "Probe SHOW_COMPLETION",
                "Other SHOW_PREPARATION",
                "Other SHOW_INITIATION",
                "Other SHOW_COMPLETION",
                "Other HIDE_INITIATION",
                "Other HIDE_COMPLETION",
                "Probe HIDE_INITIATION",
                "Probe HIDE_COMPLETION",
                "Probe SHOW_PREPARATION",
                "Probe SHOW_INITIATION",
                "Probe SHOW_COMPLETION",
            ],
            Events.Select(e => e.Replace("Window", ""))
        );
        // `first` and `second` were shown one after the other, so a single pooled instance has
        // served both.
        Assert.Single(All<ProbeWindow>());
    }

    /// <summary>Windows use unscaled time, because another window may have paused the game.</summary>
    [Fact]
    public void A_window_opens_and_closes_while_the_game_is_paused()
    {
        Host.Loop.TimeScale = 0;
        var model = new ProbeModel();
        var asked = _ui.Open(model);
        Host.Click(new System.Numerics.Vector2(500, 50)); // Too early: meant for the screen below.
        Assert.False(model.HideInitiation.IsDone);
        // The same click at the same point is ignored right after opening and closes the window
        // once these frames have passed.
        Host.Step(20);
        Host.Click(new System.Numerics.Vector2(500, 50));
        Host.Until(asked);
    }

    [Fact]
    public void Waiting_for_a_window_that_cannot_open_is_cancelled()
    {
        Host.Get<IActionQueueExecutor>().Terminate();
        var refused = _ui.Windows.Ask(new ProbeModel());
        // No frame is stepped in between: with the queue terminated, the request is cancelled at
        // once instead of waiting forever.
        Assert.True(refused.IsCanceled);

        // The executor has to be started again, or the second request would be refused like the
        // first and `OnInitialize` would never throw.
        Host.Get<IActionQueueExecutor>().Prepare();
        Host.Get<IActionQueueExecutor>().Execute();
        // Announces the message of the exception that `BrokenWindow.OnInitialize` throws, before
        // the window is asked for.
        Host.Expect("cannot be filled");
        var broken = _ui.Windows.Ask(new BrokenModel());
        Host.Until(() => broken.IsCompleted);
        Assert.True(broken.IsCanceled);
        // A window that fails halfway through opening must also give back the input block it took.
        Assert.False(Host.Loop.Input.IsBlocked);
    }

    [Fact]
    public void A_step_that_ignores_its_token_does_not_block_other_windows()
    {
        var first = _ui.Windows.Show(new StubbornModel());
        // Waiting for this stage puts the window into its `ShowCompletion` step, whose delay does
        // not react to cancellation.
        Host.Until(() => first.ShowInitiation.Succeeded);
        first.Destroy();
        // Checked without stepping a frame: destroying the model ends the window synchronously,
        // although its delay is still running.
        Assert.Equal("StubbornWindow HIDE_COMPLETION", Events[^1]);
        Assert.False(All<StubbornWindow>()[0].IsActive);
        Assert.Equal((0, 0), (Host.Loop.Input.BlockCount, Host.Loop.Input.BackListenerCount));

        var second = _ui.Windows.Show(new StubbornModel());
        Host.Until(() => second.ShowCompletion.Succeeded);
        Assert.Equal(2, All<StubbornWindow>().Count); // The first instance was still busy.
        var third = _ui.Windows.Show(new StubbornModel());
        Host.Until(() => third.ShowCompletion.Succeeded);
        // `second` is still open, so a total of two means that `third` took over the first
        // instance. That one was free again, because its delay began earlier than the equally long
        // delay of `second`.
        Assert.Equal(2, All<StubbornWindow>().Count);
        Assert.Equal(2, Host.FindAll<StubbornWindow>().Count);
    }

    /// <summary>A leak grows with every round, whereas the runtime's own allocations level off.</summary>
    [Fact]
    public void Windows_do_not_leak()
    {
        // A warm-up, so that the pool, caches and other one-time allocations are in place before
        // the first measurement.
        Open(50);
        // Starting from the largest value makes the loop run at least once.
        var (before, growth) = (Left(), long.MaxValue);
        // The loop stops at the first round that adds at most 5,000 bytes, which is 20 bytes per
        // window. Growth of 40,000 and then 3,000 passes, whereas four rounds above the limit
        // fail.
        for (var round = 0; round < 4 && growth > 5_000; round++)
        {
            Open(250);
            var after = Left();
            // Objects and handlers get no tolerance: they must match after every round, since a
            // pooled window is reused rather than made anew.
            Assert.Equal((before.Objects, before.Handlers), (after.Objects, after.Handlers));
            (before, growth) = (after, after.Heap - before.Heap);
        }
        Assert.InRange(growth, long.MinValue, 5_000);
        Assert.Equal(
            (0, 0, 0),
            (Host.Loop.Input.BlockCount, Host.Loop.Input.BackListenerCount, Host.Get<UIVeilManager>().Count)
        );

        void Open(int count)
        {
            for (var i = 0; i < count; i++)
            {
                var model = _ui.Windows.Show(new OtherModel());
                Host.Until(() => model.ShowCompletion.Succeeded);
                Host.Press(Key.Escape);
                Host.Until(() => model.HideCompletion.Succeeded);
                // The recorded events and host lines would otherwise pile up and be measured as
                // heap growth.
                Events.Clear();
                Host.Lines.Clear();
            }
        }

        (int Objects, int Handlers, long Heap) Left() =>
            (All<Element>().Count, Host.Get<EventDispatcher>().Count, GC.GetTotalMemory(forceFullCollection: true));
    }

    List<T> All<T>()
        where T : class
    {
        var all = new List<T>();
        // Includes inactive objects, because closed windows stay in the pool and have to be
        // counted too.
        _ui.Pool.Object.Collect(all, inactive: true);
        return all;
    }

    /// <summary>
    /// Stands for a caller that awaits a window. Cancellation is swallowed, so "caller goes on" is
    /// recorded whether the window finished or was cancelled.
    /// </summary>
    static async Task Wait(ProbeModel model)
    {
        ProbeWindow.Calls.Clear();
        try
        {
            await model.HideCompletion;
        }
        catch (OperationCanceledException) { }
        ProbeWindow.Calls.Add("caller goes on");
    }

    sealed class OtherModel : WindowModel;

    sealed class OtherWindow : Window<OtherModel>
    {
        protected override WindowFrame Build() => new("other") { new Button("fine", Close) };
    }

    sealed class StubbornModel : WindowModel;

    sealed class StubbornWindow : Window<StubbornModel>
    {
        protected override WindowFrame Build() => new("stubborn");

        /// <summary>
        /// Passing `CancellationToken.None` instead of `ct` is the point of this class: the delay
        /// runs to its end even after the model is destroyed.
        /// </summary>
        protected override Task ShowCompletion(CancellationToken ct) => Loop.DelayUnscaled(1, CancellationToken.None);
    }

    sealed class BrokenModel : WindowModel;

    sealed class BrokenWindow : Window<BrokenModel>
    {
        protected override WindowFrame Build() => new("broken");

        protected override void OnInitialize() => throw new InvalidOperationException("cannot be filled");
    }

    sealed class ProbeModel : WindowModel;

    sealed class ProbeWindow : Window<ProbeModel>
    {
        /// <summary>
        /// Static, because the window system creates the instances and the tests hold no reference
        /// to them.
        /// </summary>
        public static readonly List<string> Calls = [];

        protected override WindowFrame Build() => new("probe") { new Label("text"), new Button("fine", Close) };

        /// <summary>
        /// Spreads the initialization over a frame, so that the early frame counts in `Ends` can
        /// interrupt it.
        /// </summary>
        protected override Task OnInitializeAsync(CancellationToken ct) => Loop.NextFrame(ct);

        protected override void OnEnded() => Calls.Add("ended");

        /// <summary>
        /// Gives the window a handler in the dispatcher for the counts to see. If it were called,
        /// it would add "ProbeModel" to the list.
        /// </summary>
        [EventHandler(ApplicationEventSignal.FOCUS)]
        void OnFocus() => Calls.Add(Model.GetType().Name);
    }
}

/*
 * Drives state switches through a headless host and checks the order and outcome of their steps.
 * States, cover, queue, fallback and event handlers add text to the static Steps list, which the
 * tests compare with the expected sequence. Recorder.Do sits behind the states and the cover: it
 * notes a step, waits a frame and can throw once at a chosen step. A test starts a switch with
 * States.Enter and runs the host until the returned task completes. Steps must be cleared before a
 * comparison if earlier switches have written to it.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.GameStates;

public sealed class GameStateManagerTests : IDisposable
{
    /// <summary>
    /// Static so that the nested types can write to it without a reference to the test. xUnit runs
    /// the tests of one class one after another, so clearing it in the constructor is enough to
    /// separate them.
    /// </summary>
    static readonly List<string> Steps = [];

    readonly HeadlessHost _host;

    public GameStateManagerTests()
    {
        Steps.Clear();
        _host = new(project =>
        {
            CommonInstaller.Install(project);
            project.Bind(LogDiagnostics.INSTANCE);
            GameStateInstaller.Install(project);
            TriggerInstaller.Install(project);
            project.Bind<Queue>();
            // The states, the cover and the tests must share one Recorder, because a test sets
            // FailsAt on the instance it gets from the host and expects a state to fail by it.
            project.Bind<Recorder>().Eager();
            project.Bind<Fallback>();
        });
    }

    IGameStateManager States => _host.Get<IGameStateManager>();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_switch_runs_its_steps_in_order()
    {
        _host.Until(States.Enter<InitState, Cover>());
        _host.Until(States.Enter<Home, Cover>());
        // The first two switches only bring the manager past startup and into Home. Their steps
        // are dropped so that the list below describes a single switch.
        Steps.Clear();

        _host.Until(States.Enter<Level, Cover>(new TestParams()));
        // Upper-case entries are events, the others are steps of the doubles. The order protects
        // the player's view: Home exits only once the cover is up and the queue has stopped, and
        // the queue runs again only after the cover is gone.
        Assert.Equal(
            [
                "CHANGE Home Level",
                "SHOW_INITIATION",
                "cover",
                "SHOW_COMPLETION",
                "queue stops",
                "Home exits",
                "Level takes the scene",
                "queue takes",
                "Level enters",
                "CHANGED Home Level",
                "QUEUE_EXECUTE",
                "HIDE_INITIATION",
                "uncover",
                "HIDE_COMPLETION",
                "queue runs",
                "READY",
            ],
            Steps
        );
        Assert.False(_host.Loop.Input.IsBlocked);
    }

    [Fact]
    public void Input_is_blocked_until_the_new_state_is_visible()
    {
        var switching = States.Enter<Home, Cover>();
        _host.Until(() =>
        {
            // Checked on each poll, so a single frame with free input before completion fails the
            // test. The message is built even when the check passes, so Steps must hold an entry
            // by the first poll or the index throws.
            Assert.True(_host.Loop.Input.IsBlocked || switching.IsCompleted, $"free after '{Steps[^1]}'");
            return switching.IsCompleted;
        });
        Assert.False(_host.Loop.Input.IsBlocked);
    }

    [Fact]
    public void A_request_during_a_switch_is_refused()
    {
        // Left unawaited on purpose, so that the next request arrives while this switch is still
        // under way.
        var first = States.Enter<Home, Cover>();
        _host.Expect("State change while loading");
        // A refused request gives a task that has already succeeded, neither faulted nor
        // cancelled. The refusal shows only in the log and in the state staying Home.
        Assert.True(States.Enter<Level, Cover>().IsCompletedSuccessfully);
        _host.Until(first);
        Assert.Equal(typeof(Home), _host.Get<IGameStateHolder>().CurrState);
    }

    /// <summary>
    /// The steps cover three stages: while the screen is being covered, while the old state leaves,
    /// and while the new one enters after taking the scene.
    /// </summary>
    [Theory]
    [InlineData("Level enters")]
    [InlineData("Home exits")]
    [InlineData("cover")]
    public void A_failed_step_enters_the_fallback_and_later_switches_work(string step)
    {
        _host.Until(States.Enter<Home, Cover>());
        _host.Get<Recorder>().FailsAt = step;
        _host.Expect($"Level could not be entered: {step}");

        var entry = States.Enter<Level, Cover>();
        // The entry ends as cancelled, so the loop waits for completion of whatever kind and the
        // outcome is asserted afterwards.
        _host.Until(() => entry.IsCompleted);
        Assert.True(entry.IsCanceled);
        Assert.Equal(typeof(FallbackState), _host.Get<IGameStateHolder>().CurrState);

        // The same switch is repeated, which shows that the failure left neither a pending switch
        // nor a block on input behind.
        _host.Until(States.Enter<Level, Cover>());
        Assert.Equal((typeof(Level), false), (_host.Get<IGameStateHolder>().CurrState, _host.Loop.Input.IsBlocked));
    }

    [Fact]
    public void The_player_is_informed_even_if_the_fallback_fails()
    {
        // Two failures are chained: entering Level throws, then the fallback's own Enter throws,
        // which leaves ShowAlone as the last resort.
        _host.Get<Fallback>().IsBroken = true;
        _host.Get<Recorder>().FailsAt = "Level enters";
        _host.Expect("Level could not be entered");
        _host.Expect("The fallback state could not be entered");

        var entry = States.Enter<Level, Cover>();
        _host.Until(() => entry.IsCompleted);
        // The entry of ShowAlone is last but one, as one more step is recorded after it.
        Assert.Equal("told", Steps[^2]);
        Assert.False(States.IsSwitching || _host.Loop.Input.IsBlocked);
    }

    [Fact]
    public void Triggers_distinguish_startup_from_later_switches()
    {
        foreach (var id in (string[])["ApplicationStartedTrigger", "GameStateChangedTrigger", "GameStateChangeTrigger"])
            _host.Get<TriggerManager>().Bind(id, this, () => Steps.Add(id));

        _host.Until(States.Enter<InitState, Cover>());
        _host.Until(States.Enter<Home, Cover>());
        // Entering InitState and then Home counts as startup, so the two change triggers stay
        // silent. The filter by suffix drops the other steps in the shared list.
        Assert.Equal(["ApplicationStartedTrigger"], Steps.Where(step => step.EndsWith("Trigger")));
        Steps.Clear();

        _host.Until(States.Enter<Level, Cover>());
        // From the third switch on, the trigger for the coming change fires first and the one for
        // the finished change second.
        Assert.Equal(
            ["GameStateChangeTrigger", "GameStateChangedTrigger"],
            Steps.Where(step => step.EndsWith("Trigger"))
        );
    }

    sealed class TestParams : IGameStateParams;

    sealed class Recorder
    {
        public string? FailsAt { get; set; }

        /// <summary>
        /// The step is noted before the wait, so a failing step still appears in Steps, and the
        /// exception arrives a frame later through the task instead of straight from the call.
        /// </summary>
        public async Task Do(string step, Loop loop)
        {
            Steps.Add(step);
            await loop.NextFrame();
            if (step != FailsAt)
                return;
            // Reset before throwing so that it fails once. The fallback uses Cover too, so a
            // lasting failure at "cover" would also break the recovery.
            FailsAt = null;
            throw new InvalidOperationException(step);
        }

        /// <summary>
        /// The text after the first dot of the event type becomes the entry, so a type without a
        /// dot would throw here. A missing state leaves its name empty, as on the very first
        /// switch.
        /// </summary>
        [EventHandler(GameStateEvent.CHANGE), EventHandler(GameStateEvent.CHANGED)]
        void OnChange(GameStateEvent e) => Steps.Add($"{e.Type.Split('.')[1]} {e.PrevState?.Name} {e.CurrState?.Name}");

        [EventHandler(GameStateEvent.QUEUE_EXECUTE), EventHandler(GameStateEvent.READY)]
        [EventHandler(TransitionEvent.SHOW_INITIATION), EventHandler(TransitionEvent.SHOW_COMPLETION)]
        [EventHandler(TransitionEvent.HIDE_INITIATION), EventHandler(TransitionEvent.HIDE_COMPLETION)]
        void OnStep(Event e) => Steps.Add(e.Type.Split('.')[1]);
    }

    /// <summary>
    /// GetType gives the concrete class, so "Home exits" and "Level enters" need no code in the
    /// derived states.
    /// </summary>
    abstract class RecordingState(Recorder recorder, Loop loop) : IGameState
    {
        public Task SwitchScene(IScope? scope) => recorder.Do($"{GetType().Name} takes the scene", loop);

        public Task Exit(IScope? scope) => recorder.Do($"{GetType().Name} exits", loop);

        public async Task Enter(IScope? scope)
        {
            EventSystemContainer.ResetBlockers(this);
            // The block lasts until the recorded step ends, and the using releases it even when
            // that step throws.
            using var blocked = EventSystemContainer.Block(this);
            await recorder.Do($"{GetType().Name} enters", loop);
        }
    }

    sealed class Home(Recorder recorder, Loop loop) : RecordingState(recorder, loop);

    sealed class Level(Recorder recorder, Loop loop) : RecordingState(recorder, loop);

    sealed class FallbackState(Recorder recorder, Loop loop) : RecordingState(recorder, loop);

    sealed class Cover(Recorder recorder, Loop loop) : IGameStateTransition
    {
        public Task Show() => recorder.Do("cover", loop);

        public Task Hide() => recorder.Do("uncover", loop);
    }

    sealed class Fallback : IGameStateFallback
    {
        public bool IsBroken { get; set; }

        /// <summary>
        /// When broken, it throws directly from the call instead of returning a faulted task, as
        /// the method is not async.
        /// </summary>
        public Task Enter(IGameStateManager states) =>
            IsBroken ? throw new InvalidOperationException("no refuge") : states.Enter<FallbackState, Cover>();

        public void ShowAlone() => Steps.Add("told");
    }

    /// <summary>Runs every action immediately.</summary>
    sealed class Queue : IActionQueue, IActionQueueExecutor
    {
        /// <summary>
        /// The action is started at once and not awaited, and the priority is ignored, so no queued
        /// work can hold up a switch.
        /// </summary>
        public void Enqueue(string priority, QueueAction action) => ((IQueueAction)action).Execute(default).Forget();

        public void Execute(string priority, QueueAction action) => Enqueue(priority, action);

        public void MoveActions(ActionGroup from, ActionGroup to) { }

        public void ChangeActiveQueueGroup(ActionGroup group, bool execute = false) { }

        public void Prepare() => Steps.Add("queue takes");

        public void Execute() => Steps.Add("queue runs");

        public void Terminate() => Steps.Add("queue stops");
    }
}

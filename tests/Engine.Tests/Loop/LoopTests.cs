using System.Collections;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public class LoopTests
{
    /// <summary>A sixteenth of a second adds up without rounding.</summary>
    readonly FixedClock _clock = new(0.0625);
    readonly Loop _loop;
    readonly List<string> _steps = [];

    public LoopTests() => _loop = new(_clock);

    [Fact]
    public void A_frame_runs_its_phases_in_order()
    {
        var container = new DependencyContainer("Scene");
        container.Bind(_steps);
        container.Bind<Service>();
        container.Bind<EarlyService>();
        _loop.AddTicks(container);
        _loop.Scene.Root.Add(new Part(_steps));
        _loop.Input.Typed += _steps.Add;
        _loop.Arranging += () => _steps.Add("arrange");
        _loop.Run(Routine());
        _loop.Tweens.Start(new Tween(1, _ => _steps.Add("tween")));
        _loop.NextFrame().ContinueWith(_ => _steps.Add("task"), TaskContinuationOptions.ExecuteSynchronously);
        _loop.EndOfFrame().ContinueWith(_ => _steps.Add("end"), TaskContinuationOptions.ExecuteSynchronously);
        _loop.Input.Post("input");
        _steps.Clear();

        _loop.Step(() => _steps.Add("draw"));

        Assert.Equal(
            "input, early tick, tick, start, update, routine, tween, task, late tick, late update, arrange, draw, end",
            string.Join(", ", _steps)
        );
    }

    IEnumerator Routine()
    {
        yield return null;
        _steps.Add("routine");
    }

    sealed class Service(List<string> steps) : ITick, ILateTick
    {
        public void Tick(float dt) => steps.Add("tick");

        public void LateTick(float dt) => steps.Add("late tick");
    }

    sealed class EarlyService(List<string> steps) : ITick
    {
        public int TickOrder => -1;

        public void Tick(float dt) => steps.Add("early tick");
    }

    sealed class Part(List<string> steps) : Component
    {
        protected override void Start() => steps.Add("start");

        protected override void Update(float dt) => steps.Add("update");

        protected override void LateUpdate(float dt) => steps.Add("late update");
    }

    [Fact]
    public void Scaled_delays_follow_the_time_scale()
    {
        var scaled = _loop.Delay(0.125f);
        var unscaled = _loop.DelayUnscaled(0.125f);
        _loop.TimeScale = 0;
        Step(2);
        Assert.Equal((false, true), (scaled.IsCompleted, unscaled.IsCompleted));

        _loop.TimeScale = 2;
        Step(1);
        Assert.True(scaled.IsCompleted);
        Assert.Equal((0.125, 0.1875), (_loop.Frame.Time, _loop.Frame.UnscaledTime));
    }

    [Fact]
    public void A_long_frame_moves_the_game_by_a_tenth_of_a_second()
    {
        _clock.Step = 5;
        Step(1);
        Assert.Equal((0.1f, 5.0), (_loop.Frame.Delta, _loop.Frame.RealTime));
    }

    [Fact]
    public void Waits_end_by_condition_or_cancellation()
    {
        using var stop = new CancellationTokenSource();
        var isReady = false;
        var awaited = _loop.Until(() => isReady);
        var stopped = _loop.Until(() => isReady, stop.Token);
        var failed = _loop.Until(() => awaited.IsCompleted ? throw new InvalidOperationException() : false);
        stop.Cancel();
        Step(1);
        Assert.Equal((false, true), (awaited.IsCompleted, stopped.IsCanceled));

        isReady = true;
        Step(1);
        Assert.Equal((true, true, 0), (awaited.IsCompletedSuccessfully, failed.IsFaulted, _loop.WaitCount));
    }

    [Fact]
    public void Continuations_from_other_threads_run_on_the_loop()
    {
        var work = new TaskCompletionSource();
        var cameBackOn = 0;
        var container = new DependencyContainer("Scene");
        container.Bind(
            new Once(async () =>
            {
                await work.Task;
                cameBackOn = Environment.CurrentManagedThreadId;
            })
        );
        _loop.AddTicks(container);
        Step(1);

        var other = new Thread(work.SetResult);
        other.Start();
        other.Join();
        Assert.Equal(0, cameBackOn);
        Step(1);
        Assert.Equal(Environment.CurrentManagedThreadId, cameBackOn);
    }

    [Fact]
    public void A_failing_tick_does_not_stop_others_and_a_disposed_container_stops_ticking()
    {
        using var errors = new LoggedErrors();
        var (first, second) = (new DependencyContainer("First"), new DependencyContainer("Second"));
        first.Bind(new Once(() => throw new InvalidOperationException("oh")));
        first.Bind(
            new Once(() =>
            {
                _steps.Add("close");
                second.Dispose();
            })
        );
        second.Bind(_steps);
        second.Bind<Service>();
        _loop.AddTicks(first);
        _loop.AddTicks(second);
        Step(2);

        Assert.Equal(["close"], _steps);
        Assert.Equal(["Once: oh"], errors.Texts);
    }

    sealed class Once(Action action) : ITick
    {
        Action? _action = action;

        public void Tick(float dt) => Interlocked.Exchange(ref _action, null)?.Invoke();
    }

    [Fact]
    public void A_completion_resumes_all_awaiters_synchronously_in_order()
    {
        var point = new Completion();
        async Task Flow(string name)
        {
            await point;
            _steps.Add(name);
        }
        Task[] flows = [Flow("a"), Flow("b"), Flow("c")];

        Assert.True(point.TrySet(() => _steps.Add("first")));
        Assert.Equal(["first", "a", "b", "c"], _steps);
        Assert.All(flows, f => Assert.True(f.IsCompletedSuccessfully));
        Assert.False(point.TryCancel());
        Assert.True(new Completion() is var cancelled && cancelled.TryCancel() && cancelled.AsTask().IsCanceled);
    }

    [Fact]
    public void The_same_steps_end_in_the_same_state()
    {
        Assert.Equal(Play(), Play());

        static string Play()
        {
            var loop = new Loop(new FixedClock());
            var random = new Random(5);
            var movers = Enumerable.Range(0, 20).Select(i => loop.Scene.Root.AddChild($"{i}")).ToArray();
            async Task Wander(SceneObject mover)
            {
                while (!mover.IsDestroyed)
                {
                    var (from, to) = (
                        mover.Position,
                        new System.Numerics.Vector3(random.Next(100), random.Next(100), 0)
                    );
                    await loop.Play(
                        random.NextSingle(),
                        t => mover.Position = System.Numerics.Vector3.Lerp(from, to, t),
                        ct: mover.DestroyToken
                    );
                    await loop.Delay(random.NextSingle() / 4, mover.DestroyToken);
                    if (random.Next(20) == 0)
                        mover.Destroy();
                }
            }
            loop.Context.Post(_ => Array.ForEach(movers, mover => Wander(mover).Forget()), null);
            for (var i = 0; i < 600; i++)
                loop.Step();
            return string.Join(' ', movers.Select(m => $"{m.IsDestroyed} {m.Position}")) + loop.Frame;
        }
    }

    [Fact]
    public void A_running_frame_allocates_nothing()
    {
        var container = new DependencyContainer("Scene");
        container.Bind(new Once(() => { }));
        _loop.AddTicks(container);
        _loop.Scene.Root.AddChild().Add(new Turner());
        _loop.Tweens.Start(new Tween(1, _ => { }) { Rounds = -1 });
        Step(100);

        Assert.Equal(0, Allocations.Of(() => Step(600)));
    }

    sealed class Turner : Component
    {
        protected override void Update(float dt) => Object.Angle += dt;
    }

    void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
            _loop.Step();
    }
}

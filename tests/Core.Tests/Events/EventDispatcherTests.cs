/*
 * Checks how EventDispatcher finds, orders, calls and drops the methods marked with EventHandler.
 * Injecting an object into a container registers its handlers, and a dispatch calls those whose
 * signal matches. Most targets append a word to the shared _calls list, so its order and length
 * show what ran. Tests that look at Dispatcher.Count compare it with the count taken before their
 * own objects were injected.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Events;

public sealed class EventDispatcherTests : IDisposable
{
    const string Hit = "HitEvent.HIT";

    readonly HeadlessHost _host = new(CommonInstaller.Install);
    readonly List<string> _calls = [];

    DependencyContainer Root => _host.Services;
    EventDispatcher Dispatcher => _host.Get<EventDispatcher>();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Handlers_run_by_priority_then_registration_and_base_class_first()
    {
        Root.Inject(new Derived(_calls));
        Root.Inject(new Early(_calls));

        Dispatcher.Dispatch(new SignalEvent(Hit));

        // Lower priorities run first: int.MinValue, then the two default handlers, then 100. Early
        // is injected last and OnLate is declared before OnHit, so neither order can explain the
        // result.
        Assert.Equal(["early", "base", "derived", "late"], _calls);
    }

    [Fact]
    public void Handlers_take_the_event_or_its_members_by_name()
    {
        var target = new Taker();
        Root.Inject(target);

        for (var points = 1; points <= 4; points++) // Covers both the reflected and the compiled call.
        {
            Dispatcher.Dispatch(new HitEvent(Hit) { Points = points, Name = "n" + points });
            // The last value must come from the private property of HitEvent and not from the
            // public one of its base class.
            Assert.Equal($"{points} n{points} {points} hidden{points}", target.Taken);
            Assert.Equal(points, target.Whole!.Points);
        }
    }

    [Fact]
    public void A_failing_handler_is_logged_and_later_ones_run()
    {
        Root.Inject(new Failing());
        Root.Inject(new Derived(_calls));

        // Repeats the dispatch so that failures are caught on later calls too. Each round logs two
        // errors and still runs base, derived and late, which makes 3 * 3 = 9 calls.
        for (var i = 0; i < 3; i++)
        {
            _host.Expect("[EventDispatcher] Exception while dispatching event: \"HitEvent.HIT\""); // thrown at once
            _host.Expect("[EventDispatcher] Exception while dispatching event: \"HitEvent.HIT\""); // in a task
            Dispatcher.Dispatch(new SignalEvent(Hit));
        }

        Assert.Equal(9, _calls.Count);
    }

    [Fact]
    public void Closing_a_container_ends_only_what_it_registered()
    {
        var before = Dispatcher.Count;
        var scene = Root.CreateSub("Scene");
        var shared = new Early(_calls);
        Root.Inject(shared);
        scene.Inject(shared);
        // A second injection into the same container adds nothing.
        scene.Inject(shared);
        Dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Equal(2, _calls.Count); // once for each container

        scene.Dispose();
        Dispatcher.Dispatch(new SignalEvent(Hit));

        // Only the registration of Root is left, so the last dispatch added one call to the
        // earlier two.
        Assert.Equal(3, _calls.Count);
        Assert.Equal(before + 1, Dispatcher.Count);
    }

    [Fact]
    public void Listeners_can_pause_and_remove_themselves()
    {
        var before = Dispatcher.Count;
        var state = new Early(_calls) { IsListenerActive = false };
        var view = new SceneObject().Add(new View { Calls = _calls });
        Root.Inject(state);
        Root.Inject(view);

        // Only the view answers here, as the state is inactive. The next dispatch reaches only the
        // state, as the view's object has been destroyed.
        Dispatcher.Dispatch(new SignalEvent(Hit));
        state.IsListenerActive = true;
        view.Object.Destroy();
        Dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Equal(["view", "early"], _calls);

        state.IsListenerKilled = true;
        // Clear drops the killed listener for good: resetting the flag does not bring it back, and
        // the count returns to its start.
        Dispatcher.Clear();
        state.IsListenerKilled = false;
        Dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Equal(2, _calls.Count);
        Assert.Equal(before, Dispatcher.Count);
    }

    [Fact]
    public void Handlers_added_during_a_dispatch_run_from_the_next_one()
    {
        Root.Inject(new Spawner(() => Root.Inject(new Derived(_calls))));

        Dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Empty(_calls);

        Dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Equal(["base", "derived", "late"], _calls);
    }

    [Fact]
    public void Handlers_with_unmatched_parameters_are_reported()
    {
        // OnHit is reported only for the misspelt name, since its other parameter matches.
        // OnPoints has a matching name, but a string cannot take the int. Taker is correct and
        // adds no line.
        Assert.Equal(
            [
                "Careless.OnHit takes members that HitEvent lacks: pionts",
                "Careless.OnPoints takes members that HitEvent lacks: points",
                "Careless.OnStarted takes arguments, but ApplicationEventSignal.STARTED has no members",
            ],
            HandlerCheck.Problems([typeof(HitEvent), typeof(Taker), typeof(Careless)])
        );
    }

    [Fact]
    public void Dispatching_does_not_allocate()
    {
        var counters = Enumerable.Range(0, 50).Select(_ => new Counter()).ToList();
        counters.ForEach(c => Root.Inject(c));
        var e = new HitEvent(Hit) { Damage = 2, Name = "a" };
        // The first calls may allocate while handlers are being prepared, so they run before the
        // measurement. Each adds 2 for the damage and 1 for the length of "a", and three of them
        // give the 9 checked below.
        for (var i = 0; i < 3; i++)
            Dispatcher.Dispatch(e);
        Assert.All(counters, c => Assert.Equal(9, c.Sum));

        Assert.Equal(0, Allocations.Of(() => Dispatcher.Dispatch(e)));
    }

    class HitBase(string type) : Event(type)
    {
        /// <summary>
        /// Differs from the derived member only in case, so this text appears if the lookup picks
        /// the wrong class.
        /// </summary>
        public string Hidden => "wrong: the derived class has one too";
    }

    sealed class HitEvent(string type) : HitBase(type)
    {
        public int Points;
        public int Damage { get; init; }
        public string? Name { get; init; }
        string hidden => "hidden" + Points;
    }

    class Base(List<string> calls)
    {
        protected readonly List<string> Calls = calls;

        [EventHandler(Hit)]
        void OnHit() => Calls.Add("base");
    }

    sealed class Derived(List<string> calls) : Base(calls)
    {
        [EventHandler(Hit, priority: 100)]
        void OnLate() => Calls.Add("late");

        /// <summary>
        /// Private like the method of the same name in Base, so it does not override it, and both
        /// are handlers.
        /// </summary>
        [EventHandler(Hit)]
        void OnHit() => Calls.Add("derived");
    }

    sealed class Early(List<string> calls) : IEventListener
    {
        public bool IsListenerActive { get; set; } = true;
        public bool IsListenerKilled { get; set; }

        [EventHandler(Hit, priority: int.MinValue)]
        void OnHit() => calls.Add("early");
    }

    sealed class View : Component
    {
        public required List<string> Calls;

        [EventHandler(Hit)]
        void OnHit() => Calls.Add("view");
    }

    sealed class Taker
    {
        public string? Taken;
        public HitEvent? Whole;

        /// <summary>
        /// Both points and POINTS take the field Points, as names match regardless of case, and an
        /// int also fits a nullable parameter.
        /// </summary>
        [EventHandler(Hit)]
        void OnMembers(int points, string name, int? POINTS, string hidden) =>
            Taken = $"{points} {name} {POINTS} {hidden}";

        [EventHandler(Hit)]
        void OnEvent(HitEvent e) => Whole = e;
    }

    /// <summary>
    /// Its handlers are wrong on purpose. The class is only inspected by HandlerCheck and is not
    /// injected here.
    /// </summary>
    sealed class Careless
    {
        [EventHandler(Hit)]
        void OnHit(string name, int pionts) { }

        [EventHandler(Hit)]
        void OnPoints(string points) { }

        [EventHandler(ApplicationEventSignal.STARTED)]
        void OnStarted(int points) { }
    }

    sealed class Failing
    {
        [EventHandler(Hit)]
        void OnHit() => throw new InvalidOperationException("at once");

        [EventHandler(Hit)]
        async Task OnHitAsync()
        {
            // The task is already complete, so the exception is thrown without delay but ends up
            // in the returned task, not at the caller.
            await Task.CompletedTask;
            throw new InvalidOperationException("in a task");
        }
    }

    sealed class Spawner(Action spawn)
    {
        Action? _spawn = spawn;

        [EventHandler(Hit)]
        void OnHit()
        {
            _spawn?.Invoke();
            // Cleared after the first run, or every dispatch would register one more Derived.
            _spawn = null;
        }
    }

    sealed class Counter
    {
        public int Sum;

        [EventHandler(Hit)]
        void OnHit(int damage) => Sum += damage;

        [EventHandler(Hit)]
        void OnNamed(string name) => Sum += name.Length;
    }
}

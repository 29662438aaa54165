using Xunit;

namespace Core.Tests.Events;

public sealed class EventDispatcherTests : IDisposable
{
    const string Hit = "HitEvent.HIT";

    readonly LogRecord _log = new();
    readonly Container _root = new("Static");
    readonly EventDispatcher _dispatcher;
    readonly List<string> _calls = [];

    public EventDispatcherTests() => _dispatcher = new(_root);

    public void Dispose()
    {
        _root.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void Handlers_run_by_priority_then_registration_and_base_class_first()
    {
        _root.Inject(new Derived(_calls));
        _root.Inject(new Early(_calls));

        _dispatcher.Dispatch(new SignalEvent(Hit));

        Assert.Equal(["early", "base", "derived", "late"], _calls);
    }

    [Fact]
    public void Handlers_take_the_event_or_its_members_by_name()
    {
        var target = new Taker();
        _root.Inject(target);

        for (var points = 1; points <= 4; points++)   // by reflection first, compiled later: the same either way
        {
            _dispatcher.Dispatch(new HitEvent(Hit) { Points = points, Name = "n" + points });
            Assert.Equal($"{points} n{points} {points} 0 hidden{points}", target.Taken);
            Assert.Equal(points, target.Whole!.Points);
        }
    }

    [Fact]
    public void A_failing_handler_is_told_and_the_next_ones_run()
    {
        _root.Inject(new Failing());
        _root.Inject(new Derived(_calls));

        for (var i = 0; i < 3; i++) _dispatcher.Dispatch(new SignalEvent(Hit));

        Assert.Equal(9, _calls.Count);
        var errors = _log.TakeErrors();
        Assert.Equal(6, errors.Count);   // one thrown at once, one in a task
        Assert.All(errors, e => Assert.Equal("[EventDispatcher] Exception while dispatching event: \"HitEvent.HIT\"", e));
    }

    [Fact]
    public void Closing_a_container_ends_only_what_it_registered()
    {
        var scene = _root.CreateSub("Scene");
        var shared = new Early(_calls);
        _root.Inject(shared);
        scene.Inject(shared);
        scene.Inject(shared);
        _dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Equal(2, _calls.Count);   // once for each container

        scene.Dispose();
        _dispatcher.Dispatch(new SignalEvent(Hit));

        Assert.Equal(3, _calls.Count);
        Assert.Equal(1, _dispatcher.Count);
    }

    [Fact]
    public void Listeners_pause_and_end_by_their_own_word()
    {
        var state = new Early(_calls) { IsListenerActive = false };
        var view = new SceneObject().Add(new View { Calls = _calls });
        _root.Inject(state);
        _root.Inject(view);

        _dispatcher.Dispatch(new SignalEvent(Hit));
        state.IsListenerActive = true;
        view.Object.Destroy();
        _dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Equal(["view", "early"], _calls);

        state.IsListenerKilled = true;
        _dispatcher.Clear();
        state.IsListenerKilled = false;
        _dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Equal(2, _calls.Count);
        Assert.Equal(0, _dispatcher.Count);
    }

    [Fact]
    public void What_comes_during_a_dispatch_waits_for_the_next_one()
    {
        _root.Inject(new Spawner(() => _root.Inject(new Derived(_calls))));

        _dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Empty(_calls);

        _dispatcher.Dispatch(new SignalEvent(Hit));
        Assert.Equal(["base", "derived", "late"], _calls);
    }

    [Fact]
    public void Fifty_handlers_cost_no_memory()
    {
        var counters = Enumerable.Range(0, 50).Select(_ => new Counter()).ToList();
        counters.ForEach(c => _root.Inject(c));
        var e = new HitEvent(Hit) { Points = 2 };
        for (var i = 0; i < 3; i++) _dispatcher.Dispatch(e);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) _dispatcher.Dispatch(e);

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.All(counters, c => Assert.Equal(206, c.Sum));
    }

    class HitBase(string type) : Event(type)
    {
        public string Hidden => "wrong: the derived class has one too";
    }

    sealed class HitEvent(string type) : HitBase(type)
    {
        public int Points;
        public string? Name { get; init; }
        string hidden => "hidden" + Points;
    }

    class Base(List<string> calls)
    {
        protected readonly List<string> Calls = calls;
        [EventHandler(Hit)] void OnHit() => Calls.Add("base");
    }

    sealed class Derived(List<string> calls) : Base(calls)
    {
        [EventHandler(Hit, priority: 100)] void OnLate() => Calls.Add("late");
        [EventHandler(Hit)] void OnHit() => Calls.Add("derived");
    }

    sealed class Early(List<string> calls) : IEventListener
    {
        public bool IsListenerActive { get; set; } = true;
        public bool IsListenerKilled { get; set; }
        [EventHandler(Hit, priority: int.MinValue)] void OnHit() => calls.Add("early");
    }

    sealed class View : Component
    {
        public required List<string> Calls;
        [EventHandler(Hit)] void OnHit() => Calls.Add("view");
    }

    sealed class Taker
    {
        public string? Taken;
        public HitEvent? Whole;
        [EventHandler(Hit)] void OnMembers(int points, string name, int? POINTS, int unknown, string hidden) => Taken = $"{points} {name} {POINTS} {unknown} {hidden}";
        [EventHandler(Hit)] void OnEvent(HitEvent e) => Whole = e;
    }

    sealed class Failing
    {
        [EventHandler(Hit)] void OnHit() => throw new InvalidOperationException("at once");

        [EventHandler(Hit)]
        async Task OnHitAsync()
        {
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
            _spawn = null;
        }
    }

    sealed class Counter
    {
        public int Sum;
        [EventHandler(Hit)] void OnHit(int points) => Sum += points;
    }
}

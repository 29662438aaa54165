/*
 * Injects 50 listeners through one container and times how long a shared event takes to reach them
 * from the dispatcher built on it.
 */
using BenchmarkDotNet.Attributes;

namespace Bench;

/// <summary>Measures dispatching one event to 50 handlers that each read one of its members.</summary>
[MemoryDiagnoser]
public class EventDispatchBench
{
    readonly ScoreEvent _event = new();
    EventDispatcher _dispatcher = null!;

    [GlobalSetup]
    public void Register()
    {
        var root = new DependencyContainer("Static");
        _dispatcher = new(root);
        for (var i = 0; i < 50; i++)
            root.Inject(new Listener());
    }

    [Benchmark]
    public void Dispatch() => _dispatcher.Dispatch(_event);

    sealed class ScoreEvent() : Event("ScoreEvent.CHANGED")
    {
        public int Score => 3;
    }

    sealed class Listener
    {
        int _sum;

        /// <summary>
        /// Takes the event's Score as its argument, so a dispatch adds 3 to each listener's sum.
        /// </summary>
        [EventHandler("ScoreEvent.CHANGED")]
        void OnChanged(int score) => _sum += score;
    }
}

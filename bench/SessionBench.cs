using BenchmarkDotNet.Attributes;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Moves;
using Kernel.Session;
using Kernel.Tests.Level;
using Kernel.Tests.Session;

/// <summary>Measures an idle frame and a whole move on a full level, without drawing.</summary>
[MemoryDiagnoser]
public class SessionBench
{
    const int Containers = 40;

    readonly InsertContainerModel _insert = new();
    TestSession _session = null!;
    ConveyorSlotModel _carrier = null!;
    ContainerSlotModel _cell = null!;

    /// <summary>Adds mechanics to the level before it is loaded.</summary>
    internal Action<TestLevel>? Dress { get; init; }

    [GlobalSetup(Targets = [nameof(Frame), nameof(ConveyorTick)])]
    public void Run() => _session = Fill().Begin();

    [GlobalSetup(Target = nameof(Move))]
    public void SetUpStopped()
    {
        _session = Fill().BeginStill();
        _carrier = _session.Level.Conveyor.Slots[0];
        _carrier.RemoveFeature(_carrier.Block!);
        _cell = _session.Level.AllContainers[0].Slots[6];
        TestLevel.Give(_session.Level, _carrier, _cell.SlotKey.Color);
    }

    [GlobalCleanup]
    public void CleanUp() => _session.Dispose();

    [Benchmark]
    public void Frame() => _session.Host.Step();

    [Benchmark]
    public void ConveyorTick() => _session.Motor.Tick(1 / 60f);

    /// <summary>Inserts a block into its cell with all passes, then restores the state.</summary>
    [Benchmark]
    public void Move()
    {
        var block = (IBlockColorFeature)_carrier.Block!;
        var isDone = _session.Get<GameplayManager>().Process(_insert.With(block, _cell.OwnerModel, _cell));
        if (!isDone)
            throw new InvalidOperationException("The move was rejected");
        _session.Graph.ClearGraph();
        _cell.RemoveFeature(block);
        _carrier.AddFeature(block);
    }

    /// <summary>Fills the conveyor with blocks that no container accepts.</summary>
    TestSession Fill()
    {
        var level = CrowdedLevel.Make(Containers, "0:1 0:2 0:3/0:4 0:5 0:6/0 0 0:7");
        Dress?.Invoke(level);
        var session = new TestSession(level.Data);
        foreach (var slot in session.Level.Conveyor.Slots)
            TestLevel.Give(session.Level, slot, Containers);
        return session;
    }
}

using BenchmarkDotNet.Attributes;
using Kernel.Level;
using Kernel.Tests.Level;

/// <summary>A level in play, without drawing: loading it, and the test for a loss that follows every move.</summary>
[MemoryDiagnoser]
public class LevelBench
{
    string _text = "";
    LevelModel _open = null!,
        _stuck = null!;

    [Params(20, 40, 80)]
    public int Containers;

    [GlobalSetup]
    public void SetUp()
    {
        // Each container holds six blocks of its neighbours; the rest rides on the conveyor or waits in line.
        var mixed = CrowdedLevel.Make(Containers, "0:1 0:2 0:3/0:4 0:5 0:6/0 0 0");
        _text = mixed.Data.ToText();
        _open = mixed.Build();
        for (var i = 0; i < 3 * Containers; i++)
            TestLevel.Give(
                _open,
                i < CrowdedLevel.Slots ? _open.Conveyor.Slots[i] : _open.ConveyorUnloaderModel,
                i % Containers
            );

        // Each kind is first met by a container that takes four of it, so that the next, which wants five, never gets them.
        _stuck = CrowdedLevel.Make(Containers, "0 0 0/0 0 1/1 1 1").Build();
        for (var i = 0; i < 8 * Containers; i++)
            if (i % Containers > 0 || i < 4 * Containers)
                TestLevel.Give(_stuck, _stuck.ConveyorUnloaderModel, i % Containers);

        if (_open.IsLooseLevel(out _) || !_stuck.IsLooseLevel(out _))
            throw new InvalidOperationException("The levels are not what they should be");
    }

    [Benchmark]
    public object Load() => TestLevel.Load(LevelData.Parse(_text));

    [Benchmark]
    public bool LossTestOpen() => _open.IsLooseLevel(out _);

    [Benchmark]
    public bool LossTestStuck() => _stuck.IsLooseLevel(out _);
}

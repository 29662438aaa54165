using BenchmarkDotNet.Attributes;
using Kernel.Level;
using Kernel.Tests.Level;

/// <summary>Measures loading a level and the loss test that follows every move.</summary>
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
        // Each container holds six blocks of its neighbors; the rest are on the conveyor or queued.
        var mixed = CrowdedLevel.Make(Containers, "0:1 0:2 0:3/0:4 0:5 0:6/0 0 0");
        _text = mixed.Data.ToText();
        _open = mixed.Build();
        for (var i = 0; i < 3 * Containers; i++)
            TestLevel.Give(
                _open,
                i < CrowdedLevel.Slots ? _open.Conveyor.Slots[i] : _open.ConveyorUnloaderModel,
                i % Containers
            );

        // Each color first reaches a container that takes four blocks, so the next, which needs five, never fills.
        _stuck = CrowdedLevel.Make(Containers, "0 0 0/0 0 1/1 1 1").Build();
        for (var i = 0; i < 8 * Containers; i++)
            if (i % Containers > 0 || i < 4 * Containers)
                TestLevel.Give(_stuck, _stuck.ConveyorUnloaderModel, i % Containers);

        if (_open.IsLooseLevel(out _) || !_stuck.IsLooseLevel(out _))
            throw new InvalidOperationException("Expected one playable level and one lost level");
    }

    [Benchmark]
    public object Load() => TestLevel.Load(LevelData.Parse(_text));

    [Benchmark]
    public bool LossTestOpen() => _open.IsLooseLevel(out _);

    [Benchmark]
    public bool LossTestStuck() => _stuck.IsLooseLevel(out _);
}

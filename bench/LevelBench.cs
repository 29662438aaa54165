using BenchmarkDotNet.Attributes;
using Kernel.Level;
using Kernel.Tests.Level;

/// <summary>A level in play, without drawing: loading it, and the test for a loss that follows every move.</summary>
[MemoryDiagnoser]
public class LevelBench
{
    const int Ring = 20, Slots = 120;

    string _text = "";
    LevelModel _open = null!, _stuck = null!;

    [Params(20, 40, 80)] public int Containers;

    [GlobalSetup]
    public void SetUp()
    {
        // Each container holds six blocks of its neighbours; the rest rides on the conveyor or waits in line.
        var mixed = Make("0:1 0:2 0:3/0:4 0:5 0:6/0 0 0");
        _text = mixed.Data.ToText();
        _open = mixed.Build();
        for (var i = 0; i < 3 * Containers; i++)
            TestLevel.Give(_open, i < Slots ? _open.Conveyor.Slots[i] : _open.ConveyorUnloaderModel, i % Containers);

        // Each kind is first met by a container that takes four of it, so that the next, which wants five, never gets them.
        _stuck = Make("0 0 0/0 0 1/1 1 1").Build();
        for (var i = 0; i < 8 * Containers; i++)
            if (i % Containers > 0 || i < 4 * Containers) TestLevel.Give(_stuck, _stuck.ConveyorUnloaderModel, i % Containers);

        if (_open.IsLooseLevel(out _) || !_stuck.IsLooseLevel(out _))
            throw new InvalidOperationException("The levels are not what they should be");
    }

    [Benchmark] public LevelModel Load() => TestLevel.Load(LevelData.Parse(_text));
    [Benchmark] public bool LossTestOpen() => _open.IsLooseLevel(out _);
    [Benchmark] public bool LossTestStuck() => _stuck.IsLooseLevel(out _);

    /// <param name="cells">Of the first container; the kinds go up by one with each further one.</param>
    TestLevel Make(string cells)
    {
        var level = new TestLevel(Ring, Ring, Slots);
        for (var i = 0; i < Containers; i++)
        {
            var at = i * (level.Segments.Count - 3) / Containers;
            var kinds = cells.Select(c => char.IsDigit(c) ? ((c - '0' + i) % Containers).ToString() : c.ToString());
            level.Container(string.Concat(kinds), at, at + 1, at + 2);
        }
        return level;
    }
}

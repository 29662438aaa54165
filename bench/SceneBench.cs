using BenchmarkDotNet.Attributes;

/// <summary>Measures one step of 1,000 objects, half of which move. Must not allocate.</summary>
[MemoryDiagnoser]
public class SceneBench
{
    readonly Loop _loop = new(new FixedClock());

    [GlobalSetup]
    public void Setup()
    {
        var parents = new List<SceneObject> { _loop.Scene.Root };
        for (var i = 0; i < 1000; i++)
        {
            var child = parents[i / 5].AddChild();
            if (i % 2 == 0)
                child.Add(new Turner());
            parents.Add(child);
        }
        for (var i = 0; i < 50; i++)
            _loop.Tweens.Start(new Tween(1, _ => { }) { Rounds = -1 });
    }

    [Benchmark]
    public void Step() => _loop.Step();

    sealed class Turner : Component
    {
        protected override void Update(float dt) => Object.Angle += dt;
    }
}

/*
 * Supplies a small pipe that tests can run and read without drawing it. TestPipe is the
 * controller: it feeds queued items to the base class and advances it in fixed ticks, while its
 * model provides a straight track. Each item is its own view, so the position and visibility sent
 * to the view end up on the item itself, where Places and the tests read them.
 */
using System.Numerics;
using Kernel.Pipes;

namespace Kernel.Tests.Pipes;

sealed class TestPipeItem(int id) : IPipeItemSection, IPipeSectionView
{
    public int ID => id;
    public float Radius => 0.5f;
    public bool IsTransparent => false;
    public float X { get; private set; }
    public bool IsShown { get; private set; }

    public void Tick(float deltaTime) { }

    public void UpdateSection(int splineIndex, float progress, Vector3 position) => X = position.X;

    public void SetActive(bool isActive) => IsShown = isActive;

    public void UpdateData(float deltaTime) { }
}

/// <summary>A straight track of two splines along the x axis.</summary>
sealed class TestPipeModel(float length) : PipeModel<TestPipeItem, float>(length, new(1, 1), new(0.125f), new(1))
{
    /// <summary>
    /// The splines meet at x = 1, so an item's x is also its distance along the track. They are
    /// built anew on each read.
    /// </summary>
    public override IReadOnlyList<SplineData> SplineDatas => [Straight(0, 1), Straight(1, Data)];

    static SplineData Straight(params float[] ends)
    {
        var data = new SplineData();
        data.UpdateKnots([.. ends.Select(x => new BezierKnotData(new(new Vector3(x, 0, 0)), TangentMode.Linear))]);
        return data;
    }
}

sealed class TestTrack : IPipeModelView
{
    public SplineContainer SplineContainer { get; } = new SceneObject().Add<SplineContainer>();
    /// <summary>
    /// Created on first access, so a test can change its settings before calling Initialize.
    /// </summary>
    public SplineRenderer SplineRenderer => field ??= SplineContainer.Object.Add<SplineRenderer>();

    public void Initialize() => SplineRenderer.Initialize(1);
}

sealed class TestPipe(float length, int items)
    : PipeController<TestPipeModel, TestPipeItem>(new(length) { State = PipeState.Ready }, new TestTrack())
{
    // A power of two, so adding it up is exact in floating point: 1 s is precisely 8 ticks.
    const float Step = 0.125f;

    readonly Queue<TestPipeItem> _waiting = new(Enumerable.Range(0, items).Select(id => new TestPipeItem(id)));

    public List<float> Places => [.. Model.GetItems().Select(item => MathF.Round(item.X, 3))];

    public void Run(float seconds)
    {
        // A time that is no multiple of the tick is rounded up: 0.3 s runs 3 ticks.
        for (var time = 0f; time < seconds; time += Step)
            Tick(Step);
    }

    public override IPipeSectionView GetItemView(IPipeItemSection item) => (TestPipeItem)item;

    // Only looks at the next item, and gives null once all have entered. ShiftSpawnItem takes it
    // out and would throw on an empty queue.
    protected override TestPipeItem? GetNextSpawnItem() => _waiting.TryPeek(out var next) ? next : null;

    protected override TestPipeItem ShiftSpawnItem() => _waiting.Dequeue();
}

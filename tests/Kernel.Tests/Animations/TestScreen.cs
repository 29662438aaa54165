using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Engine.Testing;

namespace Kernel.Tests.Animations;

/// <summary>A minimal view context that records the frames in which each animation played.</summary>
sealed class TestScreen : IGraphViewContext, IDisposable
{
    readonly Dictionary<int, GraphObjectView> _views = [];
    readonly Stack<TestView> _pool = new();
    readonly long _firstFrame;

    public TestScreen()
    {
        Host.Step();
        _firstFrame = Host.Loop.Frame.Number;
        LevelBehaviour = Host.Loop.Scene.Root.AddChild("Level").Add<LevelRoot>();
        Animations.Initialize(this);
    }

    public HeadlessHost Host { get; } = new();
    public Component LevelBehaviour { get; }
    public AnimationGraphController Animations { get; } = new();
    public AnimationsGraph Graph => Animations.AnimationsGraph;
    public int ViewCount => _views.Count;

    /// <summary>"name:start-end", in the order of their ends; frames count from 0.</summary>
    public List<string> Timeline { get; } = [];

    public long Frame => Host.Loop.Frame.Number - _firstFrame;

    public void Step(int frames = 1) => Host.Step(frames);

    public void Commit(Action<GraphAnimationBuilder> fill)
    {
        using var builder = Animations.GetBuilder();
        fill(builder);
    }

    /// <summary>Plays the animations to their end and returns the timeline as one line.</summary>
    public string Play(Action<GraphAnimationBuilder> fill)
    {
        Commit(fill);
        Host.Until(() => Graph.Describe() == "");
        return string.Join(' ', Timeline);
    }

    public bool TryGetView(IGraphModel model, [NotNullWhen(true)] out GraphObjectView? view) =>
        _views.TryGetValue(model.ID, out view);

    public GraphObjectView? CreateObjectView(IGraphModel model)
    {
        if (model is not TestModel { Kind: var kind } || kind == ViewKind.None)
            return null;
        if (kind == ViewKind.Broken)
            throw new InvalidOperationException("No template");
        var view = _pool.Count > 0 ? _pool.Pop() : LevelBehaviour.Object.AddChild("View").Add<TestView>();
        _views.Add(model.ID, view);
        view.Initialize(model);
        return view;
    }

    public void RemoveView(IGraphModel model)
    {
        if (!_views.Remove(model.ID, out var view))
            return;
        view.Retire();
        _pool.Push((TestView)view);
    }

    public void Dispose() => Host.Dispose();

    sealed class LevelRoot : Component;
}

public enum ViewKind
{
    Normal,
    None,
    Broken,
}

sealed record TestModel(int ID, ViewKind Kind = ViewKind.Normal) : IGraphModel;

sealed class TestView : ObjectView<TestModel>
{
    public int Value { get; set; }

    protected override void OnInitialize() => Value = 0;
}

/// <summary>An animation that lasts some frames and records itself in the screen's timeline.</summary>
abstract class RecordedAnim(int frames) : GraphAnim
{
    long _start;

    public bool HasStarted { get; private set; }

    public override IEnumerator Play()
    {
        HasStarted = true;
        _start = Screen.Frame;
        for (var i = 0; i < frames; i++)
        {
            yield return null;
            Advance(i + 1);
        }
        Note("");
    }

    public override void CompleteImmediately() => Note("!");

    protected virtual void Advance(int frame) { }

    TestScreen Screen => (TestScreen)ViewManager;

    void Note(string mark) => Screen.Timeline.Add($"{Name}:{_start}-{Screen.Frame}{mark}");
}

sealed class Touch(int frames, params object?[] objects) : RecordedAnim(frames)
{
    [LayoutRef]
    readonly object?[] _objects = objects;
}

sealed class TouchTogether(int frames, object one) : RecordedAnim(frames)
{
    [LayoutRef(LayoutRefFlags.AllowConcurrent)]
    readonly object _object = one;
}

sealed class TouchAfterStart(int frames, object one) : RecordedAnim(frames)
{
    [LayoutRef(LayoutRefFlags.WaitForAnimationStart)]
    readonly object _object = one;
}

sealed class TouchQuietly(int frames, object one) : RecordedAnim(frames)
{
    [LayoutRef(LayoutRefFlags.DontBlockInteractivity)]
    readonly object _object = one;
}

sealed class TouchLater(int frames, object one) : RecordedAnim(frames)
{
    [LayoutRef(0.05f)]
    readonly object _object = one;
}

/// <summary>Writes the number of frames played into its model's view.</summary>
sealed class Count(int frames, TestModel? model) : RecordedAnim(frames)
{
    [LayoutRef]
    readonly TestModel? _model = model;

    [LayoutInjectView(nameof(_model))]
    readonly TestView _view = null!;

    protected override void Advance(int frame) => _view.Value = frame;

    public override void CompleteImmediately() => _view.Value = 100;
}

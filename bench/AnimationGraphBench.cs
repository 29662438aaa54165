/*
 * Weighs the animation graph with two screens that each hold 200 models and their views.
 * CommitAndPlay queues turns on the moving screen in groups of five and steps its loop until no
 * lock is left, while FramesAlone steps the same loop with nothing queued. The busy screen is
 * filled once in the global setup with turns that practically never end, so that
 * FrameWithAllRunning can time a single frame with all of them in progress.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using BenchmarkDotNet.Attributes;
using Kernel.Animations;

namespace Bench;

/// <summary>Measures the animations of a move: five at a time, each on its own view.</summary>
[MemoryDiagnoser]
public class AnimationGraphBench
{
    readonly Screen _moving = new(),
        _busy = new();

    [Params(5, 50, 200)]
    public int Nodes { get; set; }

    [GlobalSetup]
    public void Fill()
    {
        using var builder = _busy.Animations.GetBuilder();
        foreach (var model in _busy.Models.Take(Nodes))
            builder.Add("turn", new Turn(model, int.MaxValue));
    }

    /// <summary>Commits and plays a move whose animations take one frame each.</summary>
    [Benchmark]
    public void CommitAndPlay()
    {
        using (var builder = _moving.Animations.GetBuilder())
        {
            var queue = builder.AddQueue("move");
            for (var i = 0; i < Nodes; i++)
            {
                // A barrier goes in before turns 0, 5, 10 and so on. With 50 nodes that makes ten
                // groups of one frame each, which matches the Nodes / 5 frames that the baseline
                // steps.
                if (i % 5 == 0)
                    queue.AddBarrier();
                queue.Add("turn", new Turn(_moving.Models[i], 1));
            }
        }
        while (_moving.Animations.AnimationsGraph.IsLockedAny)
            _moving.Loop.Step();
    }

    /// <summary>The baseline: the same number of frames without animations.</summary>
    [Benchmark(Baseline = true)]
    public void FramesAlone()
    {
        for (var i = 0; i < Nodes / 5; i++)
            _moving.Loop.Step();
    }

    [Benchmark]
    public void FrameWithAllRunning() => _busy.Loop.Step();

    sealed class Screen : IGraphViewContext
    {
        readonly Dictionary<int, GraphObjectView> _views = [];

        public Screen()
        {
            // Has to come before the views, since CreateObjectView hangs each of them under this
            // component's object.
            LevelBehaviour = Loop.Scene.Root.AddChild().Add(new Part());
            Animations.Initialize(this);
            foreach (var model in Models)
                CreateObjectView(model);
        }

        public Loop Loop { get; } = new(new FixedClock());
        public Model[] Models { get; } = [.. Enumerable.Range(0, 200).Select(id => new Model(id))];
        public Component LevelBehaviour { get; }
        public AnimationGraphController Animations { get; } = new();

        public bool TryGetView(IGraphModel model, [NotNullWhen(true)] out GraphObjectView? view) =>
            _views.TryGetValue(model.ID, out view);

        public GraphObjectView CreateObjectView(IGraphModel model)
        {
            var view = LevelBehaviour.Object.AddChild().Add(new View());
            view.Initialize(model);
            return _views[model.ID] = view;
        }

        public void RemoveView(IGraphModel model) => _views.Remove(model.ID);

        sealed class Part : Component;
    }

    sealed record Model(int ID) : IGraphModel;

    sealed class View : ObjectView<Model>;

    sealed class Turn(Model model, int frames) : GraphAnim
    {
        [LayoutRef]
        readonly Model _model = model;

        /// <summary>
        /// Starts as null and has to be injected, by way of the field that the attribute names,
        /// before Play or CompleteImmediately uses it.
        /// </summary>
        [LayoutInjectView(nameof(_model))]
        readonly View _view = null!;

        public override bool DisableTimeLimit => true;

        public override IEnumerator Play()
        {
            for (var i = 0; i < frames; i++)
            {
                yield return null;
                _view.Object.Angle = i;
            }
        }

        public override void CompleteImmediately() => _view.Object.Angle = 0;
    }
}

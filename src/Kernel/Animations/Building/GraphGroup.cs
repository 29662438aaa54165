namespace Kernel.Animations;

/// <summary>
/// A sequence of steps whose members start together. Add puts a member into the last step; Enqueue opens a new one.
/// </summary>
public sealed class GraphGroup : GraphNodeList
{
    readonly List<List<GraphNode>> _steps =
    [
        [],
    ];

    internal GraphGroup(GraphAnimationBuilder builder, string name)
        : base(name)
    {
        ArgumentException.ThrowIfNullOrEmpty(name);
        Builder = builder;
    }

    private protected override List<GraphNode> CurrentList => _steps[^1];
    private protected override GraphAnimationBuilder Builder { get; }

    internal List<List<GraphNode>> Steps => _steps;
    internal bool IsEmpty => _steps[0].Count == 0;

    /// <summary>Opens a new step.</summary>
    public override void AddBarrier()
    {
        if (CurrentList.Count > 0)
            _steps.Add([]);
    }

    public void Enqueue(string name, GraphAnim animation, Action? onStart = null, Action? onEnd = null)
    {
        AddBarrier();
        Add(name, animation, onStart, onEnd);
    }

    public GraphGroup EnqueueGroup(string name)
    {
        AddBarrier();
        return AddGroup(name);
    }

    public void EnqueueFences(params IEnumerable<object?> lockObjects) => EnqueueFences(null, lockObjects);

    public void EnqueueFences(Action? passed, params IEnumerable<object?> lockObjects)
    {
        AddBarrier();
        AddFences(passed, lockObjects);
    }

    public void EnqueueDelay(float seconds)
    {
        if (seconds > 0)
            Enqueue("Delay", new DelayGraphAnim(seconds, 0));
    }

    public void EnqueueFramesDelay(int frames)
    {
        if (frames > 0)
            Enqueue("Delay", new DelayGraphAnim(0, frames));
    }

    public void EnqueueAction(string name, Action callback) => Enqueue(name, new EventGraphAnim(), callback);

    public void EnqueueAction(string name, Action<IGraphViewContext> callback)
    {
        var animation = new EventGraphAnim();
        Enqueue(name, animation, () => callback(animation.ViewManager));
    }

    public void EnqueueViewEvent<TView>(string name, IGraphModel model, Action<TView> callback)
        where TView : GraphObjectView
    {
        AddBarrier();
        AddViewEvent(name, model, callback);
    }

    public void EnqueueViewEvent<TModel, TView>(string name, TModel model, Action<TModel, TView> callback)
        where TModel : IGraphModel
        where TView : GraphObjectView => EnqueueViewEvent<TView>(name, model, view => callback(model, view));

    public void EnqueueUserActionBlocker(params IEnumerable<object?> lockObjects)
    {
        AddBarrier();
        AddUserActionBlocker(lockObjects);
    }

    internal override void RemoveEmpty()
    {
        foreach (var step in _steps)
        {
            foreach (var node in step)
                node.RemoveEmpty();
            step.RemoveAll(static node => node is GraphGroup { IsEmpty: true });
        }
        _steps.RemoveAll(static step => step.Count == 0);
        if (_steps.Count == 0)
            _steps.Add([]);
    }

    internal override void PropagateSyncPoints()
    {
        foreach (var node in _steps[0])
            node.Waits.AddRange(Waits);
        for (var i = 1; i < _steps.Count; i++)
        {
            var between = new SyncPoint();
            foreach (var node in _steps[i - 1])
                node.Sets.Add(between);
            foreach (var node in _steps[i])
                node.Waits.Add(between);
        }
        foreach (var node in _steps[^1])
            node.Sets.AddRange(Sets);

        foreach (var step in _steps)
        foreach (var node in step)
            node.PropagateSyncPoints();
    }

    internal override void Commit(AnimationsGraph graph)
    {
        foreach (var step in _steps)
        foreach (var node in step)
            node.Commit(graph);
    }
}

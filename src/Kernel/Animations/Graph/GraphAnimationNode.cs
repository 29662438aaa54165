using System.Collections;

namespace Kernel.Animations;

/// <summary>One scheduled animation, with its dependencies and the frame routine that plays it.</summary>
sealed class GraphAnimationNode(AnimationsGraph graph)
{
    readonly Stack<IEnumerator> _routines = new();
    readonly List<Delay> _delays = new(0);

    // The nodes that wait for this one's start or end, and the nodes whose start this one waits for.
    readonly List<GraphAnimationNode> _onStart = [],
        _onEnd = [],
        _startsAwaited = [];
    int _endsAwaited;

    Status _status;
    Task? _awaited;
    long _lastFrame = -1,
        _endFrame;

    enum Status
    {
        Waiting,
        Started,
        Completed,
    }

    public GraphStage Stage { get; set; } = null!;
    public GraphAnim Animation { get; set; } = null!;
    public bool BlocksEverything { get; set; }
    public List<ObjectReference> References { get; } = [];
    public List<SyncPoint> Sets { get; } = [];

    /// <summary>The views the animation uses, with the generation each had when it started.</summary>
    public List<(GraphObjectView View, int Generation)> Views { get; } = [];

    public bool IsStarted => _status == Status.Started;
    public bool CanStart => _status == Status.Waiting && _startsAwaited.Count + _endsAwaited == 0;

    /// <summary>Returns whether the node ended in an earlier frame and can be reused.</summary>
    public bool IsFree(long frame) => _status == Status.Completed && _endFrame < frame;

    double Now => graph.Loop.Frame.Time;

    public override string ToString() =>
        $"[Node] {Animation.Name} ({References.Count} objects, {(IsStarted ? "started" : $"waits for {_startsAwaited.Count + _endsAwaited}")})";

    public bool Touches(object reference)
    {
        foreach (var own in References)
            if (own.Object == reference)
                return true;
        return false;
    }

    /// <summary>Creates the per-object delays. Call it once the references are known.</summary>
    public void PrepareDelays()
    {
        foreach (var reference in References)
            if (reference.Delay > 0)
                _delays.Add(new(reference.Object, reference.Delay));
    }

    /// <summary>Makes this node the direct predecessor of another node on an object.</summary>
    public void Precede(GraphAnimationNode next, object reference, bool onlyStart)
    {
        next.WaitFor(this, onlyStart);
        if (onlyStart)
            return;

        // A node that waits for this one's end also waits for the end of the nodes whose start this one waits for.
        foreach (var own in References)
        {
            if (own.Object != reference || !own.Has(LayoutRefFlags.WaitForAnimationStart))
                continue;
            foreach (var before in _startsAwaited)
                if (before.Touches(reference))
                    before.Precede(next, reference, onlyStart: false);
        }
    }

    public void WaitFor(GraphAnimationNode other, bool onlyStart)
    {
        if (other.Stage != Stage || other._status == Status.Completed || onlyStart && other.IsStarted)
            return;
        var followers = onlyStart ? other._onStart : other._onEnd;
        // Nodes are linked one at a time, so a duplicate link can only be the last entry.
        if (followers.Count > 0 && followers[^1] == this)
            return;
        followers.Add(this);
        if (onlyStart)
            _startsAwaited.Add(other);
        else
            _endsAwaited++;
        foreach (var delay in _delays)
            if (other.Touches(delay.Reference))
                delay.Before++;
    }

    public void StartDelays()
    {
        foreach (var delay in _delays)
            delay.Start(Now);
    }

    /// <summary>Starts the animation unless it still has a dependency.</summary>
    public void Play()
    {
        if (!CanStart || !graph.IsCurrent(Stage))
            return;
        _status = Status.Started;
        switch (SetUp())
        {
            case SetupResult.Success:
                graph.Run(this);
                break;
            case SetupResult.Interrupted:
                break; // Keeps its locks until the graph is cleared.
            default:
                Complete();
                break;
        }
    }

    /// <summary>Advances by one frame. Returns false when the animation has ended.</summary>
    public bool Step(long frame)
    {
        if (frame == _lastFrame)
            return true;
        _lastFrame = frame;
        if (Stage.IsCleared && Views.Exists(static v => v.View.Generation != v.Generation))
            return false;
        if (_routines.Count == 0)
        {
            foreach (var delay in _delays)
                if (delay.Until > Now)
                    return true;
            ReleaseFollowers(_onStart, start: true);
            _routines.Push(Animation.Start());
        }
        else if (Animation.IsOverdue)
        {
            Abort(
                new TimeoutException(
                    $"Animation timeout! AnimationType: {Animation.GetType().Name}, timeLimit: {Animation.EffectiveTimeLimit:F2}sec"
                )
            );
        }

        while (_routines.Count > 0)
            if (Advance())
                return true;
        if (!Animation.Interrupted)
            Complete();
        return false;
    }

    public void Reset()
    {
        _routines.Clear();
        _delays.Clear();
        _onStart.Clear();
        _onEnd.Clear();
        _startsAwaited.Clear();
        _endsAwaited = 0;
        _status = Status.Waiting;
        _awaited = null;
        _lastFrame = -1;
        References.Clear();
        Sets.Clear();
        Views.Clear();
        Animation = null!;
        Stage = null!;
    }

    SetupResult SetUp()
    {
        try
        {
            var result = GraphAnimationInjector.Of(Animation.GetType()).Setup(Animation, graph.ViewManager, Views);
            if (result == SetupResult.Failed)
                Log.Error($"[Animation] Can't start GraphAnim {Animation.Name}");
            return result;
        }
        catch (Exception ex)
        {
            Log.Error($"[Animation] Can't start GraphAnim {Animation.Name}: {ex.Message}", ex);
            return SetupResult.Failed;
        }
    }

    /// <summary>Steps the innermost routine. Returns true when the animation continues in a later frame.</summary>
    bool Advance()
    {
        try
        {
            if (_awaited is { IsCompleted: false })
                return true;
            var awaited = _awaited;
            _awaited = null;
            awaited?.GetAwaiter().GetResult();

            var routine = _routines.Peek();
            if (!routine.MoveNext())
            {
                _routines.Pop();
                return false;
            }
            switch (routine.Current)
            {
                case null:
                    return true;
                case Task task:
                    _awaited = task;
                    return true;
                case IEnumerator inner:
                    _routines.Push(inner);
                    return true;
                case IEnumerable sequence:
                    _routines.Push(sequence.GetEnumerator());
                    return true;
                case GraphAnimationSignal.Abort:
                    End();
                    return false;
                default:
                    return false;
            }
        }
        catch (OperationCanceledException)
        {
            // What the animation waited for was closed, such as a window when the level is left.
            End();
            return false;
        }
        catch (Exception ex)
        {
            if (_routines.Count == 1)
                Abort(ex);
            else
            {
                Log.Error($"[Animation] {Animation.Name}: {ex.Message}", ex);
                _routines.Pop();
            }
            return false;
        }
    }

    void Abort(Exception ex)
    {
        Log.Error($"[Animation] Node {Animation.Name} Aborted: {ex.Message}", ex);
        End();
    }

    void End()
    {
        _routines.Clear();
        Log.Guard(Animation.Stop);
    }

    void Complete()
    {
        _status = Status.Completed;
        _endFrame = graph.Loop.Frame.Number;
        ReleaseFollowers(_onStart, start: true);
        graph.Release(this);
        ReleaseFollowers(_onEnd, start: false);
    }

    void ReleaseFollowers(List<GraphAnimationNode> followers, bool start)
    {
        foreach (var follower in followers)
            follower.RemoveDependency(this, start);
        followers.Clear();
    }

    void RemoveDependency(GraphAnimationNode other, bool start)
    {
        if (start)
            _startsAwaited.Remove(other);
        else
            _endsAwaited--;
        foreach (var delay in _delays)
            if (other.Touches(delay.Reference) && --delay.Before <= 0)
                delay.Start(Now);
        Play();
    }

    /// <summary>A delay that starts when the last predecessor on the object releases this node.</summary>
    sealed class Delay(object reference, float seconds)
    {
        public object Reference => reference;
        public int Before;
        public double Until;

        public void Start(double now) => Until = now + seconds;
    }
}

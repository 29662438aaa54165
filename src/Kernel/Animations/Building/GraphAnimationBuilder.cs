namespace Kernel.Animations;

[Flags]
public enum GraphAnimBuilderOptions
{
    None = 0,

    /// <summary>The later node waits for the earlier one's end, even if they share no object.</summary>
    SequentialPlaying = 1,

    /// <summary>The anchor node has not been added yet.</summary>
    LateInsertion = 2,
}

/// <summary>
/// Collects the animations of one move and commits them to the graph when disposed. Nodes are named, so that later
/// processes can insert before, after or in place of them.
/// </summary>
public sealed class GraphAnimationBuilder(AnimationsGraph graph) : GraphNodeList(""), IDisposable
{
    readonly List<GraphNode> _nodes = [];
    readonly List<LateInsertion> _late = new(0);
    bool _isClosed;

    enum InsertMode
    {
        Replace,
        Before,
        After,
    }

    readonly record struct LateInsertion(
        string Anchor,
        GraphNode Node,
        InsertMode Mode,
        bool Sync,
        GraphGroup Fallback
    );

    private protected override List<GraphNode> CurrentList => _nodes;
    private protected override GraphAnimationBuilder Builder => this;

    /// <summary>Blocks input and all later animations until all earlier ones have ended.</summary>
    public override void AddBarrier()
    {
        if (!_isClosed && (_nodes.Count == 0 || _nodes[^1] is not BarrierNode))
            _nodes.Add(new BarrierNode());
    }

    /// <summary>Replaces the latest node of that name with an empty group. Returns null if there is none.</summary>
    public GraphGroup? ReplaceWithGroup(string name) =>
        Insert(name, new GraphGroup(this, name), InsertMode.Replace, default);

    /// <summary>Inserts a group before the latest node of that name. Returns null if there is none.</summary>
    public GraphGroup? AddGroupBefore(string nextName, string groupName, GraphAnimBuilderOptions options = default) =>
        Insert(nextName, new GraphGroup(this, groupName), InsertMode.Before, options);

    /// <summary>Inserts a group after the latest node of that name. Returns null if there is none.</summary>
    public GraphGroup? AddGroupAfter(
        string previousName,
        string groupName,
        GraphAnimBuilderOptions options = default
    ) => Insert(previousName, new GraphGroup(this, groupName), InsertMode.After, options);

    /// <inheritdoc cref="ReplaceWithGroup"/>
    public GraphGroup? ReplaceWithQueue(string name) => ReplaceWithGroup(name);

    /// <inheritdoc cref="AddGroupBefore"/>
    public GraphGroup? AddQueueBefore(string nextName, string queueName, GraphAnimBuilderOptions options = default) =>
        AddGroupBefore(nextName, queueName, options);

    /// <inheritdoc cref="AddGroupAfter"/>
    public GraphGroup? AddQueueAfter(
        string previousName,
        string queueName,
        GraphAnimBuilderOptions options = default
    ) => AddGroupAfter(previousName, queueName, options);

    public bool Replace(string name, GraphAnim animation, Action? onStart = null, Action? onEnd = null) =>
        Insert(name, Leaf(name, animation, onStart, onEnd), InsertMode.Replace, default) != null;

    public bool AddBefore(
        string nextName,
        string name,
        GraphAnim animation,
        GraphAnimBuilderOptions options = default,
        Action? onStart = null,
        Action? onEnd = null
    ) => Insert(nextName, Leaf(name, animation, onStart, onEnd), InsertMode.Before, options) != null;

    public bool AddAfter(
        string previousName,
        string name,
        GraphAnim animation,
        GraphAnimBuilderOptions options = default,
        Action? onStart = null,
        Action? onEnd = null
    ) => Insert(previousName, Leaf(name, animation, onStart, onEnd), InsertMode.After, options) != null;

    /// <summary>Commits all nodes to the graph, which immediately starts those that can play.</summary>
    public void Dispose()
    {
        if (_isClosed)
            return;
        _isClosed = true;
        foreach (var late in _late)
        {
            Log.Warning(
                $"[Animation] Late insertion of IGraphAnimBuilderNode \"{late.Node.Name}\" "
                    + $"to position of \"{late.Anchor}\" failed! Using fallback insertion position..."
            );
            late.Fallback.Steps[^1].Add(late.Node);
        }
        RemoveEmpty();
        PropagateSyncPoints();
        Commit(graph);
    }

    internal override void RemoveEmpty()
    {
        foreach (var node in _nodes)
            node.RemoveEmpty();
    }

    internal override void PropagateSyncPoints()
    {
        foreach (var node in _nodes)
            node.PropagateSyncPoints();
    }

    internal override void Commit(AnimationsGraph graph)
    {
        foreach (var node in _nodes)
            node.Commit(graph);
    }

    /// <summary>Adds a node and resolves late insertions anchored on it. Does nothing after the commit.</summary>
    internal void Put(List<GraphNode> list, GraphNode node)
    {
        if (_isClosed)
            return;
        list.Add(node);
        if (_late.Count == 0)
            return;

        var at = list.Count - 1;
        foreach (var late in _late)
            if (late.Anchor == node.Name)
                InsertAt(list, at, late.Node, late.Mode, late.Sync);
        _late.RemoveAll(late => late.Anchor == node.Name);
    }

    T? Insert<T>(string anchor, T node, InsertMode mode, GraphAnimBuilderOptions options)
        where T : GraphNode
    {
        ArgumentException.ThrowIfNullOrEmpty(anchor);
        if (mode != InsertMode.Replace && anchor == node.Name)
            throw new ArgumentException($"Arguments anchor and name must be different! Both are '{anchor}'");
        if (_isClosed)
            return null;

        var sync = (options & GraphAnimBuilderOptions.SequentialPlaying) != 0;
        if ((options & GraphAnimBuilderOptions.LateInsertion) != 0)
            _late.Add(new(anchor, node, mode, sync, AddGroup($"{anchor} (Fallback Root)")));
        else if (Find(_nodes, anchor) is var (list, at))
            InsertAt(list, at, node, mode, sync);
        else
            return null;
        return node;
    }

    static (List<GraphNode> List, int At)? Find(List<GraphNode> nodes, string name)
    {
        for (var i = nodes.Count - 1; i >= 0; i--)
        {
            if (nodes[i].Name == name)
                return (nodes, i);
            if (nodes[i] is not GraphGroup group)
                continue;
            for (var step = group.Steps.Count - 1; step >= 0; step--)
                if (Find(group.Steps[step], name) is { } found)
                    return found;
        }
        return null;
    }

    static void InsertAt(List<GraphNode> list, int at, GraphNode node, InsertMode mode, bool sync)
    {
        var anchor = list[at];
        if (mode == InsertMode.Replace)
        {
            node.Sets.AddRange(anchor.Sets);
            node.Waits.AddRange(anchor.Waits);
            list[at] = node;
            return;
        }
        list.Insert(mode == InsertMode.Before ? at : at + 1, node);
        if (!sync)
            return;
        var (first, second) = mode == InsertMode.Before ? (node, anchor) : (anchor, node);
        var between = new SyncPoint();
        first.Sets.Add(between);
        second.Waits.Add(between);
    }
}

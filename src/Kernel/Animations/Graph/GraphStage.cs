namespace Kernel.Animations;

/// <summary>The animations between two barriers. Stages play strictly one after another.</summary>
sealed class GraphStage
{
    /// <summary>The nodes that have not ended, in the order they were added.</summary>
    public List<GraphAnimationNode> Nodes { get; } = [];

    /// <summary>The queue of each object. Until the stage plays, they enumerate in order of first use.</summary>
    public Dictionary<object, ObjectQueue> Queues { get; } = new(ReferenceEqualityComparer.Instance);

    /// <summary>The number of nodes that block all input.</summary>
    public int Blockers { get; set; }

    /// <summary>Whether the graph was cleared, after which no node of this stage starts or releases a lock.</summary>
    public bool IsCleared { get; set; }
}

/// <summary>The animations of one object, in steps: those of a step play together, the steps in turn.</summary>
sealed class ObjectQueue
{
    readonly List<Entry> _entries = new(2);

    readonly record struct Entry(GraphAnimationNode Node, int Step, bool AllowsConcurrent);

    public bool IsEmpty => _entries.Count == 0;

    /// <summary>The number of queued animations that block input on the object.</summary>
    public int Blockers { get; set; }

    /// <summary>Appends the node and makes it wait for every node of the previous step.</summary>
    public void Add(GraphAnimationNode node, in ObjectReference reference)
    {
        var concurrent = reference.Has(LayoutRefFlags.AllowConcurrent);
        var before = _entries.Count - 1;
        var step = before < 0 ? 0 : _entries[before].Step;
        if (before >= 0 && concurrent && _entries[before].AllowsConcurrent)
            while (before >= 0 && _entries[before].Step == step)
                before--;
        else
            step++;

        for (var i = before; i >= 0 && _entries[i].Step == _entries[before].Step; i--)
            _entries[i].Node.Precede(node, reference.Object, reference.Has(LayoutRefFlags.WaitForAnimationStart));
        _entries.Add(new(node, step, concurrent));
    }

    public void Remove(GraphAnimationNode node)
    {
        for (var i = 0; i < _entries.Count; i++)
        {
            if (_entries[i].Node != node)
                continue;
            _entries.RemoveAt(i);
            return;
        }
    }

    /// <summary>Adds the nodes of the first step to a list, latest first.</summary>
    public void CollectFirst(List<GraphAnimationNode> into)
    {
        var end = 1;
        while (end < _entries.Count && _entries[end].Step == _entries[0].Step)
            end++;
        while (--end >= 0)
            into.Add(_entries[end].Node);
    }
}

namespace Kernel.Animations;

/// <summary>What lies between two barriers. Stages play strictly one after another.</summary>
sealed class GraphStage
{
    /// <summary>In the order in which they came; those that have ended are gone.</summary>
    public List<GraphAnimationNode> Nodes { get; } = [];

    /// <summary>Nothing is removed before the stage plays, so that until then the queues stand in the order of their first use.</summary>
    public Dictionary<object, ObjectQueue> Queues { get; } = new(ReferenceEqualityComparer.Instance);

    /// <summary>How many of the nodes keep the player from doing anything.</summary>
    public int Blockers { get; set; }

    /// <summary>The graph was cleared while it played or waited: nothing in it starts any more, or frees anything.</summary>
    public bool IsCleared { get; set; }
}

/// <summary>The animations of one object, in steps: those of a step play together, the steps in turn.</summary>
sealed class ObjectQueue
{
    readonly List<Entry> _entries = new(2);

    readonly record struct Entry(GraphAnimationNode Node, int Step, bool AllowsConcurrent);

    public bool IsEmpty => _entries.Count == 0;

    /// <summary>How many of them the player has to wait for.</summary>
    public int Blockers { get; set; }

    /// <summary>Puts the node last, and tells every node of the step before that it is followed.</summary>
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

    /// <summary>The nodes of the first step, latest first.</summary>
    public void CollectFirst(List<GraphAnimationNode> into)
    {
        var end = 1;
        while (end < _entries.Count && _entries[end].Step == _entries[0].Step)
            end++;
        while (--end >= 0)
            into.Add(_entries[end].Node);
    }
}

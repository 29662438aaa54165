namespace Kernel.Animations;

/// <summary>A named node in the tree of a <see cref="GraphAnimationBuilder"/>.</summary>
public abstract class GraphNode(string name)
{
    public string Name => name;

    /// <summary>The sync points that this node sets when it ends.</summary>
    internal List<SyncPoint> Sets { get; } = new(0);
    internal List<SyncPoint> Waits { get; } = new(0);

    /// <summary>Removes empty groups and steps.</summary>
    internal virtual void RemoveEmpty() { }

    /// <summary>Passes the node's sync points on to the animations it contains.</summary>
    internal virtual void PropagateSyncPoints() { }

    internal abstract void Commit(AnimationsGraph graph);
}

sealed class AnimationNode(string name, GraphAnim animation, bool blocksEverything) : GraphNode(name)
{
    internal override void Commit(AnimationsGraph graph)
    {
        animation.Name = Name;
        graph.CreateNode(animation, Sets, Waits, blocksEverything);
    }
}

sealed class BarrierNode() : GraphNode("")
{
    internal override void Commit(AnimationsGraph graph) => graph.CreateBarrier();
}

namespace Kernel.Animations;

/// <summary>Something with a name in the tree of a <see cref="GraphAnimationBuilder"/>.</summary>
public abstract class GraphNode(string name)
{
    public string Name => name;

    /// <summary>What has to wait for this node, and what this node waits for.</summary>
    internal List<SyncPoint> Sets { get; } = new(0);
    internal List<SyncPoint> Waits { get; } = new(0);

    /// <summary>Forgets what was never filled.</summary>
    internal virtual void Tidy() { }

    /// <summary>Hands down what the node sets and waits for to the animations in it.</summary>
    internal virtual void PassOrderDown() { }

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

namespace Kernel.Animations;

/// <summary>Orders animations: those that wait for it start after all that set it have ended.</summary>
sealed class SyncPoint
{
    public List<GraphAnimationNode> Setters { get; } = new(1);
}

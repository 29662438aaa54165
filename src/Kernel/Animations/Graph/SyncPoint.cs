namespace Kernel.Animations;

/// <summary>A token between animations: those that wait for it start after all that set it have ended.</summary>
sealed class SyncPoint
{
    public List<GraphAnimationNode> Setters { get; } = new(1);
}

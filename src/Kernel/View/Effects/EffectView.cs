namespace Kernel.View;

/// <summary>A short, pooled visual effect.</summary>
public abstract class EffectView : Component
{
    /// <summary>The random number generator for visual variation.</summary>
    protected internal Random Random { get; internal set; } = null!;

    /// <summary>Plays the effect. The task completes when it is no longer visible.</summary>
    public abstract Task Play();
}

namespace Kernel.View;

/// <summary>A short-lived decoration, played at a place and used again.</summary>
public abstract class EffectView : Component
{
    /// <summary>Of the level's screen.</summary>
    protected internal Random Random { get; internal set; } = null!;

    /// <summary>Ends when there is nothing left to see.</summary>
    public abstract Task Play();
}

namespace Engine.Graphics;

/// <summary>The frame of a window: an optional veil and close button, and its animations.</summary>
public abstract class UIContainer : Element
{
    public virtual Veil? Veil => null;
    public virtual Pressable? Close => null;

    /// <summary>Plays the opening animation. The caller fades the veil.</summary>
    public virtual Task Pop(CancellationToken ct = default) => Task.CompletedTask;

    /// <summary>Plays the closing animation.</summary>
    public virtual Task Fold(CancellationToken ct = default) => Task.CompletedTask;
}

namespace Engine.Graphics;

/// <summary>What a window stands in: its veil and cross, if it has them, and the way it comes and goes.</summary>
public abstract class UIContainer : Element
{
    public virtual Veil? Veil => null;
    public virtual Pressable? Close => null;

    /// <summary>Comes up. Whoever shows it fades the veil.</summary>
    public virtual Task Pop(CancellationToken ct = default) => Task.CompletedTask;

    /// <summary>Goes away.</summary>
    public virtual Task Fold(CancellationToken ct = default) => Task.CompletedTask;
}

namespace Kernel.View;

/// <summary>The data that one kind of effect needs. Each such effect defines its own.</summary>
public interface IEffectContext;

/// <summary>An effect that takes data before it plays.</summary>
public interface IInitializableEffectView
{
    void Initialize(IEffectContext context);
}

/// <summary>A short, pooled visual effect.</summary>
public abstract class EffectView : Component
{
    /// <summary>The random number generator for visual variation.</summary>
    protected internal Random Random { get; internal set; } = null!;

    /// <summary>Plays the effect. The task completes when it is no longer visible.</summary>
    public abstract Task Play();
}

/// <summary>An effect that lasts a fixed time.</summary>
public abstract class DelayEffectView(float seconds) : EffectView
{
    double _start;

    /// <summary>The elapsed fraction of the effect's time.</summary>
    protected float Progress => Math.Min(1, (float)(Object.Scene!.Loop.Frame.Time - _start) / seconds);

    public override Task Play()
    {
        _start = Object.Scene!.Loop.Frame.Time;
        return Object.Scene.Loop.Delay(seconds, Object.DestroyToken);
    }
}

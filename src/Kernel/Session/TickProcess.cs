namespace Kernel.Session;

/// <summary>A wait that is measured in the level's time. Add it to the <see cref="GameplayTimeManager"/>.</summary>
public abstract class TickProcess
{
    public bool IsCompleted { get; private set; }

    /// <summary>Advances the process. Returns <c>true</c> once it has completed.</summary>
    public bool Check(float dt)
    {
        IsCompleted = IsCompleted || !IsValid(dt);
        return IsCompleted;
    }

    /// <summary>Returns whether the process continues after this tick.</summary>
    protected abstract bool IsValid(float dt);
}

namespace Kernel.Animations;

[Flags]
public enum LayoutRefFlags
{
    Default = 0,

    /// <summary>An empty field is no error.</summary>
    AllowNull = 1,

    /// <summary>Waits only until the animation before it on this object has begun.</summary>
    WaitForAnimationStart = 2,

    /// <summary>Plays together with its neighbours on this object that allow it too.</summary>
    AllowConcurrent = 4,

    /// <summary>The player may go on using the object.</summary>
    DontBlockInteractivity = 8,
}

/// <summary>The animation touches the object in this field, or every object of the array in it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LayoutRefAttribute(LayoutRefFlags flags, float delay = 0) : Attribute
{
    public LayoutRefAttribute()
        : this(LayoutRefFlags.Default) { }

    public LayoutRefAttribute(float delay)
        : this(LayoutRefFlags.Default, delay) { }

    public LayoutRefFlags Flags => flags;

    /// <summary>Seconds to wait after the animation before it on this object.</summary>
    public float Delay => Math.Max(0, delay);
}

namespace Kernel.Animations;

[Flags]
public enum LayoutRefFlags
{
    Default = 0,

    /// <summary>The field may be null.</summary>
    AllowNull = 1,

    /// <summary>Waits only until the previous animation of this object has started.</summary>
    WaitForAnimationStart = 2,

    /// <summary>Plays in parallel with adjacent animations of this object that also have this flag.</summary>
    AllowConcurrent = 4,

    /// <summary>The object keeps accepting input.</summary>
    DontBlockInteractivity = 8,
}

/// <summary>Declares that the animation uses the object, or every object of the array, in this field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LayoutRefAttribute(LayoutRefFlags flags, float delay = 0) : Attribute
{
    public LayoutRefAttribute()
        : this(LayoutRefFlags.Default) { }

    public LayoutRefAttribute(float delay)
        : this(LayoutRefFlags.Default, delay) { }

    public LayoutRefFlags Flags => flags;

    /// <summary>Seconds to wait after the previous animation of this object.</summary>
    public float Delay => Math.Max(0, delay);
}

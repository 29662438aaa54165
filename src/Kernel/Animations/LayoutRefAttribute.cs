namespace Kernel.Animations;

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

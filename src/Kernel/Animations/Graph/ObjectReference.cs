namespace Kernel.Animations;

/// <summary>An object that an animation touches, and how.</summary>
readonly record struct ObjectReference(object Object, LayoutRefFlags Flags, float Delay)
{
    public bool Has(LayoutRefFlags flag) => (Flags & flag) != 0;

    /// <summary>The same object, declared twice by one animation: the stricter of both holds.</summary>
    public ObjectReference Unite(LayoutRefFlags flags, float delay) =>
        new(Object, Flags & flags, Math.Max(Delay, delay));
}

namespace Kernel.Animations;

/// <summary>An object that an animation uses, with the flags and delay of that use.</summary>
readonly record struct ObjectReference(object Object, LayoutRefFlags Flags, float Delay)
{
    public bool Has(LayoutRefFlags flag) => (Flags & flag) != 0;

    /// <summary>Merges a second declaration of the same object; the stricter flags and the longer delay win.</summary>
    public ObjectReference Merge(LayoutRefFlags flags, float delay) =>
        new(Object, Flags & flags, Math.Max(Delay, delay));
}

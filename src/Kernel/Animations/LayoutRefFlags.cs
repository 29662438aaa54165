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

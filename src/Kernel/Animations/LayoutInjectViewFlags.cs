namespace Kernel.Animations;

[Flags]
public enum LayoutInjectViewFlags
{
    /// <summary>A missing view is created.</summary>
    CreateIfNotExist = 1,

    /// <summary>The field stays null if the model or view is missing.</summary>
    AllowNull = 2,

    /// <summary>The animation is skipped if the model or view is missing. Overrides the other flags.</summary>
    SkipAnimationIfNotExist = 4,

    /// <summary>A newly created view stays inactive until the animation shows it.</summary>
    DeactivateCreatedView = 16,

    CreateAndDeactivateIfNotExist = CreateIfNotExist | DeactivateCreatedView,
}

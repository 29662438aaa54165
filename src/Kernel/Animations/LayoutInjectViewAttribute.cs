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

/// <summary>
/// Injects the view of the model (or the views of the models) in another field just before the animation starts.
/// That field must have a <see cref="LayoutRefAttribute"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LayoutInjectViewAttribute(
    string modelFieldName,
    LayoutInjectViewFlags flags = LayoutInjectViewFlags.CreateIfNotExist
) : Attribute
{
    public string ModelFieldName => modelFieldName;
    public LayoutInjectViewFlags Flags => flags;
}

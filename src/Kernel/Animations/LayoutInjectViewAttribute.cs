namespace Kernel.Animations;

[Flags]
public enum LayoutInjectViewFlags
{
    /// <summary>A missing view is made.</summary>
    CreateIfNotExist = 1,

    /// <summary>The field stays empty without a model or view.</summary>
    AllowNull = 2,

    /// <summary>The animation is left out without a model or view. Goes before the other two.</summary>
    SkipAnimationIfNotExist = 4,

    /// <summary>A view made here stays hidden until the animation shows it.</summary>
    DeactivateCreatedView = 16,

    CreateAndDeactivateIfNotExist = CreateIfNotExist | DeactivateCreatedView,
}

/// <summary>
/// Right before the animation starts, this field receives the view of the model in another field (or, for arrays, the views of all
/// its models). That field must be a <see cref="LayoutRefAttribute">reference</see>.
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

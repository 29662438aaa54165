namespace Kernel.Animations;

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

namespace Kernel.Level;

/// <summary>A model whose area the camera must keep in view.</summary>
public interface IFieldPart
{
    /// <summary>The occupied area, or <c>null</c> while the model is off the field.</summary>
    Bounds? FieldBounds { get; }
}

namespace Engine;

/// <summary>Marks a constructor, field, property, method or parameter for injection.</summary>
[AttributeUsage(
    AttributeTargets.Constructor
        | AttributeTargets.Field
        | AttributeTargets.Property
        | AttributeTargets.Method
        | AttributeTargets.Parameter
)]
public sealed class InjectAttribute : Attribute
{
    public string? Id { get; set; }

    /// <summary>Whether a missing binding leaves the default value instead of throwing.</summary>
    public bool Optional { get; set; }
}

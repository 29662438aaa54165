namespace Engine;

/// <summary>Marks what a container fills or calls: a constructor, field, property, method or parameter.</summary>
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

    /// <summary>Stays empty when nobody bound it, instead of failing.</summary>
    public bool Optional { get; set; }
}

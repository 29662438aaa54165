namespace Core.Injection;

/// <summary>Under what a scene's components are known to the container.</summary>
public enum BindType
{
    Self,
    AllInterfaces,
    AllInterfacesAndSelf,
    BaseType,
}

/// <summary>Components of a template that others want injected once it stands in the scene.</summary>
public sealed class InjectionBinding(BindType type, params Component?[] components) : Component
{
    public BindType Type => type;
    public IReadOnlyList<Component?> Components => components;
    public string? Identifier { get; init; }
    public bool IsEnabled { get; init; } = true;
}

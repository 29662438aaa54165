namespace Core.Injection;

/// <summary>Selects the types under which a component is bound.</summary>
public enum BindType
{
    Self,
    AllInterfaces,
    AllInterfacesAndSelf,
    BaseType,
}

/// <summary>Lists the components of a template that are bound when it is added to the scene.</summary>
public sealed class InjectionBinding(BindType type, params Component?[] components) : Component
{
    public BindType Type => type;
    public IReadOnlyList<Component?> Components => components;
    public string? Identifier { get; init; }
    public bool IsEnabled { get; init; } = true;
}

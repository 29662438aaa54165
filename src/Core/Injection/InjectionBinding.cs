namespace Core.Injection;

/// <summary>Under what a scene's components are known to the container.</summary>
public enum BindType { Self, AllInterfaces, AllInterfacesAndSelf, BaseType }

/// <summary>Components of a template that others want injected once it stands in the scene.</summary>
public sealed class InjectionBinding(BindType type, params Component?[] components) : Component
{
    public BindType Type => type;
    public IReadOnlyList<Component?> Components => components;
    public string? Identifier { get; init; }
    public bool IsEnabled { get; init; } = true;
}

public static class InjectionExtensions
{
    /// <summary>Not to be called on the container: that would bind the binding itself.</summary>
    public static void Bind(Container container, InjectionBinding binding)
    {
        if (!binding.IsEnabled) return;
        if (binding.Components.Count == 0) Log.Warning($"Found empty list of components on InjectionBinding on object '{binding.Object.Name}'");
        foreach (var component in binding.Components)
        {
            if (component is null or { IsDestroyed: true })
            {
                Log.Warning($"Found null component in InjectionBinding on object '{binding.Object.Name}'");
                continue;
            }
            var bound = container.Bind(component, ContractsOf(component.GetType(), binding.Type));
            if (!string.IsNullOrWhiteSpace(binding.Identifier)) bound.Id(binding.Identifier);
        }
    }

    static Type[] ContractsOf(Type type, BindType how) => how switch
    {
        BindType.Self => [type],
        BindType.AllInterfaces => type.GetInterfaces(),
        BindType.AllInterfacesAndSelf => [.. type.GetInterfaces(), type],
        BindType.BaseType => [type.BaseType!],
        _ => throw new ArgumentOutOfRangeException(nameof(how), how, null),
    };
}

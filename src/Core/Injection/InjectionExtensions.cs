namespace Core.Injection;

public static class InjectionExtensions
{
    /// <summary>Binds every concrete class assignable to <typeparamref name="T"/>.</summary>
    public static void BindAll<T>(this DependencyContainer container)
        where T : class
    {
        foreach (var type in ReflectionUtils.GetAllTypesOf<T>())
            if (type is { IsAbstract: false, ContainsGenericParameters: false })
                container.Bind(type, [.. type.GetInterfaces().Union([type, typeof(T)])]);
    }

    /// <summary>Binds already injected components. Not an extension method, as DependencyContainer.Bind would hide it.</summary>
    public static void Bind(DependencyContainer container, InjectionBinding binding)
    {
        if (!binding.IsEnabled)
            return;
        if (binding.Components.Count == 0)
            Log.Warning($"Found empty list of components on InjectionBinding on object '{binding.Object.Name}'");
        foreach (var component in binding.Components)
        {
            if (component is null or { IsDestroyed: true })
            {
                Log.Warning($"Found null component in InjectionBinding on object '{binding.Object.Name}'");
                continue;
            }
            if (ContractsOf(component.GetType(), binding.Type) is not { Length: > 0 } contracts)
                continue;
            var bound = container.Bind(component, contracts).AsIs();
            if (!string.IsNullOrWhiteSpace(binding.Identifier))
                bound.Id(binding.Identifier);
        }
    }

    static Type[] ContractsOf(Type type, BindType how) =>
        how switch
        {
            BindType.Self => [type],
            BindType.AllInterfaces => type.GetInterfaces(),
            BindType.AllInterfacesAndSelf => [.. type.GetInterfaces(), type],
            BindType.BaseType => [type.BaseType!],
            _ => throw new ArgumentOutOfRangeException(nameof(how), how, null),
        };
}

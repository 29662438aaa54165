namespace Core.Injection;

/// <summary>An installer object that carries the data it needs to bind its services.</summary>
public interface IDynamicInstaller
{
    void InstallBindings(DependencyContainer container);
}

/// <summary>Runs several installers in order and stops at the first failure.</summary>
public sealed class BulkInstaller(params IReadOnlyList<IDynamicInstaller> installers) : IDynamicInstaller
{
    public void InstallBindings(DependencyContainer container)
    {
        foreach (var installer in installers)
            installer.InstallBindings(container);
    }
}

/// <summary>A configuration to bind by its class and by the interfaces with these simple names.</summary>
public sealed record ConfigData(object Config, params IReadOnlyList<string> Interfaces);

public sealed class GenericConfigInstaller(params IReadOnlyList<ConfigData> configs) : IDynamicInstaller
{
    public void InstallBindings(DependencyContainer container)
    {
        foreach (var (config, interfaces) in configs)
            container.Bind(
                config,
                [config.GetType(), .. config.GetType().GetInterfaces().Where(i => interfaces.Contains(i.Name))]
            );
    }
}

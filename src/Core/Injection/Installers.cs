namespace Core.Injection;

/// <summary>Something that binds services and holds what it needs for it.</summary>
public interface IDynamicInstaller
{
    void InstallBindings(Container container);
}

/// <summary>Several as one. The first failure ends it.</summary>
public sealed class BulkInstaller(params IReadOnlyList<IDynamicInstaller> installers) : IDynamicInstaller
{
    public void InstallBindings(Container container)
    {
        foreach (var installer in installers)
            installer.InstallBindings(container);
    }
}

/// <summary>A configuration, known by its class and by the interfaces with these short names.</summary>
public sealed record ConfigData(object Config, params IReadOnlyList<string> Interfaces);

public sealed class GenericConfigInstaller(params IReadOnlyList<ConfigData> configs) : IDynamicInstaller
{
    public void InstallBindings(Container container)
    {
        foreach (var (config, interfaces) in configs)
            container.Bind(
                config,
                [config.GetType(), .. config.GetType().GetInterfaces().Where(i => interfaces.Contains(i.Name))]
            );
    }
}

namespace Core.Setup;

/// <summary>Creates a service when its container starts and registers it for set-up after injection.</summary>
public sealed class SetupFactory<T>
    where T : class, ISetupable
{
    public SetupFactory(T service, ISetupManager manager) => manager.Register(service);
}

public static class SetupExtensions
{
    /// <summary>Binds a service and registers its set-up step.</summary>
    public static Binding BindSetup<T>(this DependencyContainer container)
        where T : class, ISetupable
    {
        container.Bind<SetupFactory<T>>().Eager();
        return container.Bind<T>();
    }
}

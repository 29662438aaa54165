namespace Core.Setup;

/// <summary>Has a service made at the start of its container, and enters it into the set-up graph once it has all it asked for.</summary>
public sealed class SetupFactory<T>
    where T : class, ISetupable
{
    public SetupFactory(T service, ISetupManager manager) => manager.Register(service);
}

public static class SetupExtensions
{
    /// <summary>The one way to bind a service with a set-up step.</summary>
    public static Binding BindSetup<T>(this Container container)
        where T : class, ISetupable
    {
        container.Bind<SetupFactory<T>>().Eager();
        return container.Bind<T>();
    }
}

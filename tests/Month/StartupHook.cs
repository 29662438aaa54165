using System.Runtime.Loader;
using Month;

/// <summary>
/// The runtime calls it before a program that is started with this assembly in DOTNET_STARTUP_HOOKS. So the published
/// game plays itself, with its own runtime and code.
/// </summary>
static class StartupHook
{
    public static void Initialize()
    {
        if (Environment.GetEnvironmentVariable(Victim.OrdersVariable) is not { } orders)
            return;
        AssemblyLoadContext.Default.Resolving += (context, name) =>
            Path.Combine(Path.GetDirectoryName(typeof(StartupHook).Assembly.Location)!, $"{name.Name}.dll") is var path
            && File.Exists(path)
                ? context.LoadFromAssemblyPath(path)
                : null;
        Start(orders);
    }

    // Its types are looked up when it is compiled, which must be after the handler is set.
    static void Start(string orders) => Environment.Exit(Victim.Play(orders));
}

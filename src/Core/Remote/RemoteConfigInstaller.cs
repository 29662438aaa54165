namespace Core.Remote;

public static class RemoteConfigInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<RemoteConfigRepository>().Eager();
}

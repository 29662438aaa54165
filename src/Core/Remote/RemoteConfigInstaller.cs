namespace Core.Remote;

public static class RemoteConfigInstaller
{
    public static void Install(Container project) => project.Bind<RemoteConfigRepository>().Eager();
}

namespace Core.Remote;

public static class RemoteConfigInstaller
{
    public static void Install(Container project)
    {
        project.BindIfUnbound<IRemoteParameters, NoRemoteParameters>();
        project.Bind<RemoteConfigRepository>().Eager();
    }
}

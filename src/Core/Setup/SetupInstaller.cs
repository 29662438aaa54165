namespace Core.Setup;

public static class SetupInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<SetupManager>().Eager();
}

namespace Core.Setup;

public static class SetupInstaller
{
    public static void Install(Container project) => project.Bind<SetupManager>().Eager();
}

namespace Core.Launcher;

public static class LauncherInstaller
{
    /// <summary>Goes last: the start wants all other services.</summary>
    public static void Install(Container project)
    {
        project.Bind<StartSequence>();
        project.Bind<Bootstrapper>().Eager();
    }
}

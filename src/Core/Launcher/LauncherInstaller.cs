namespace Core.Launcher;

public static class LauncherInstaller
{
    /// <summary>Must be installed last, because start-up depends on all other services.</summary>
    public static void Install(Container project)
    {
        project.Bind<StartSequence>();
        project.Bind<Bootstrapper>().Eager();
    }
}

namespace Core.Launcher;

public static class LauncherInstaller
{
    /// <summary>Must directly follow the diagnostics, so that it sees the creation of all other services.</summary>
    public static void InstallEarly(DependencyContainer project)
    {
        if (Constants.Debug || Constants.Admin)
            project.Bind<DebugConsole>().Eager();
        project.Bind<Launcher>().Eager();
    }

    /// <summary>Must be installed last, because start-up depends on all other services.</summary>
    public static void Install(DependencyContainer project)
    {
        project.Bind<StartSequence>();
        project.Bind<Bootstrapper>().Eager();
    }
}

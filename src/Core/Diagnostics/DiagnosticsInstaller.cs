namespace Core.Diagnostics;

public static class DiagnosticsInstaller
{
    public static void Install(DependencyContainer project)
    {
        var hub = new DiagnosticsHub();
        DiagnosticsAPI.Diagnostics = hub;
        project.Closing += _ => DiagnosticsAPI.Diagnostics = null;
        project.Bind(hub, typeof(DiagnosticsHub));
        if (!project.Has<IDiagnostics>())
            project.Bind(hub, typeof(IDiagnostics)).AsIs();
        project.Bind<DiagnosticsManager>().Eager();
    }
}

namespace Core.Diagnostics;

public static class DiagnosticsInstaller
{
    public static void Install(Container project)
    {
        DiagnosticsAPI.Diagnostics ??= LogDiagnostics.INSTANCE;
        if (!project.Has<IDiagnostics>())
            project.Bind(DiagnosticsAPI.Diagnostics, typeof(IDiagnostics));
        project.Bind<DiagnosticsManager>().Eager();
    }
}

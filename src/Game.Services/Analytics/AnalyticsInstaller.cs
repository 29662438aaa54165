namespace Game.Services.Analytics;

static class AnalyticsInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.BindSetup<SessionManager>();
        project.BindSetup<QMXImpl>();
        project.BindSetup<DeferredAnalyticsManager>();
        if (Constants.Admin)
            project.Bind<AnalyticsCheats>();
    }
}

namespace Game.Services.Analytics;

static class AnalyticsInstaller
{
    public static void Install(Container project)
    {
        project.BindSetup<SessionManager>();
        project.BindSetup<QMXImpl>();
        project.BindSetup<DeferredAnalyticsManager>();
        if (Constants.Admin)
            project.Bind<AnalyticsCheats>();
    }
}

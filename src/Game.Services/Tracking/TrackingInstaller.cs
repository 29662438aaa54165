namespace Game.Services.Tracking;

static class TrackingInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<EnvironmentTracker>().Eager();
        project.Bind<LoadingTracker>().Eager();
        project.Bind<MarketingTracker>().Eager();
        project.Bind<AxonEventTracker>().Eager();
    }
}

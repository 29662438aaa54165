namespace Game.Services.Connection;

static class RequiredInternetConnectionInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<RequiredInternetConnectionSettings>();
        project.Bind<RequiredInternetConnectionTracker>();
        project.Bind<RequiredInternetConnection>().Eager();
    }
}

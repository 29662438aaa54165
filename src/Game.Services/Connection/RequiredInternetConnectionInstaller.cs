namespace Game.Services.Connection;

static class RequiredInternetConnectionInstaller
{
    public static void Install(Container project)
    {
        project.Bind<RequiredInternetConnectionSettings>();
        project.Bind<RequiredInternetConnectionTracker>();
        project.Bind<RequiredInternetConnection>().Eager();
    }
}

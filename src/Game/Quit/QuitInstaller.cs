namespace Game.Quit;

public static class QuitInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<QuitManager>().Eager();
}

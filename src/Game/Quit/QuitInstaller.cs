namespace Game.Quit;

public static class QuitInstaller
{
    public static void Install(Container project) => project.Bind<QuitManager>().Eager();
}

namespace Core.GameStates;

public static class GameStateInstaller
{
    public static void Install(Container project)
    {
        project.Bind<GameStateHolder>();
        project.Bind<GameStateManager>();
    }
}

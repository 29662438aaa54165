namespace Core.GameStates;

public static class GameStateInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<GameStateHolder>();
        project.Bind<GameStateManager>();
    }
}

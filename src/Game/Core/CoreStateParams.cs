namespace Game.Core;

public sealed class CoreStateParams(GameParams? gameParams) : IGameplayStateParams
{
    public GameParams? GameParams => gameParams;
}

namespace Core.Gameplay;

/// <summary>Takes part when one level makes room for the next while the scene stays.</summary>
public interface ISeamlessTransitionHandler
{
    Task OnSeamlessTransitionStart(GameParams nextLevelParams);
    Task OnSeamlessTransitionEnd(GameParams nextLevelParams);
}

/// <summary>Is told when the player can begin.</summary>
public interface IGameplayReadyHandler
{
    void OnGameplayReady(GameParams? gameParams);
}

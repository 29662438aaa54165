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

/// <summary>For handlers that only live for a part of the level's scene.</summary>
public interface ISeamlessTransitionRegistry
{
    void Register(ISeamlessTransitionHandler handler);
    void Unregister(ISeamlessTransitionHandler handler);
}

/// <summary>Brings a part of the game mode into the HUD of the level.</summary>
public interface IGameplayInjectionProvider
{
    /// <summary>Nothing when this level does without.</summary>
    UIModuleInjection? GetInjection();
}

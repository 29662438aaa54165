namespace Core.Gameplay;

/// <summary>Takes part in switching levels without reloading the scene.</summary>
public interface ISeamlessTransitionHandler
{
    Task OnSeamlessTransitionStart(GameParams nextLevelParams);
    Task OnSeamlessTransitionEnd(GameParams nextLevelParams);
}

/// <summary>Is notified when the level is ready to be played.</summary>
public interface IGameplayReadyHandler
{
    void OnGameplayReady(GameParams? gameParams);
}

/// <summary>Registers handlers that live shorter than the level's scene.</summary>
public interface ISeamlessTransitionRegistry
{
    void Register(ISeamlessTransitionHandler handler);
    void Unregister(ISeamlessTransitionHandler handler);
}

/// <summary>Adds a game mode's module to the level's HUD.</summary>
public interface IGameplayInjectionProvider
{
    /// <summary>Returns the module, or <c>null</c> if this level has none.</summary>
    UIModuleInjection? GetInjection();
}

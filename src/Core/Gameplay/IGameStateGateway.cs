namespace Core.Gameplay;

/// <summary>Switches between the main game states.</summary>
public interface IGameStateGateway
{
    /// <summary>Enters a level, unless another game mode redirects the request.</summary>
    Task EnterCore(IGameStateParams parameters, GameplayEntryOptions options);

    Task EnterMeta(IGameStateParams? parameters = null);

    /// <summary>Enters a level without redirection.</summary>
    Task EnterGameplay(IGameStateParams parameters, GameplayEntryOptions options);

    /// <summary>Enters the level editor. Only admin builds have a handler for its parameters.</summary>
    Task EnterEditor(IGameStateParams parameters) => EnterGameplay(parameters, GameplayEntryOptions.None);
}

/// <summary>Game state parameters that request a level.</summary>
public interface IGameplayStateParams : IGameStateParams
{
    GameParams? GameParams { get; }
}

/// <summary>Enters the state of one game mode. Each mode has parameters of its own class.</summary>
public interface IGameplayStateEnterHandler
{
    bool CanHandle(IGameStateParams parameters);
    Task Enter(IGameStateManager states, IGameStateParams parameters);
}

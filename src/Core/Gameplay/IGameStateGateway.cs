namespace Core.Gameplay;

/// <summary>How a level is entered.</summary>
[Flags]
public enum GameplayEntryOptions
{
    None = 0,
    AllowInterstitial = 1,

    /// <summary>Another game mode may put a level of its own before it.</summary>
    AllowRedirect = 2,
    SeamlessTransition = 4,
}

/// <summary>The usual way between the game's big states.</summary>
public interface IGameStateGateway
{
    /// <summary>Into a level, unless something else wants to be played first.</summary>
    Task EnterCore(IGameStateParams parameters, GameplayEntryOptions options);

    Task EnterMeta(IGameStateParams? parameters = null);

    /// <summary>Into exactly this level.</summary>
    Task EnterGameplay(IGameStateParams parameters, GameplayEntryOptions options);
}

/// <summary>Parameters that ask for a level.</summary>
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

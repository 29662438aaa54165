namespace Core.GameStates;

/// <summary>Switches from one state to the next.</summary>
public interface IGameStateManager
{
    /// <summary>Whether a switch is in progress, during which further switches are refused.</summary>
    bool IsSwitching { get; }

    /// <summary>Completes when the new state is ready, or immediately if a switch is already in progress.</summary>
    /// <exception cref="OperationCanceledException">The state failed to load and the fallback was entered.</exception>
    Task Enter<TState, TTransition>(IGameStateParams? parameters = null, IScope? scope = null)
        where TState : class, IGameState
        where TTransition : class, IGameStateTransition;
}

/// <summary>Recovers when a game state cannot be entered.</summary>
public interface IGameStateFallback
{
    /// <summary>Enters a minimal state and reports the failure to the player.</summary>
    Task Enter(IGameStateManager states);

    /// <summary>Reports the failure without a game state, when the fallback state failed too.</summary>
    void ShowAlone();
}

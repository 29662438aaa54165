namespace Core.Gameplay;

/// <summary>How a level ended.</summary>
public enum LevelStatus
{
    Win,
    Loss,
    Exit,
    Retry,
}

/// <summary>The way out of a level that has ended.</summary>
public interface IGameplayGateway
{
    /// <param name="nextLevel">Else the player wants to go home.</param>
    /// <param name="source">Why; the next level is entered with it.</param>
    Task Win(bool nextLevel, string source);

    /// <summary>After any other end.</summary>
    Task Enter(LevelStatus status, string source);
}

/// <summary>What leaving a level has in common in all game modes: a level that had to wait comes first after a win.</summary>
public abstract class BaseGameplayGateway : IGameplayGateway
{
    [Inject]
    readonly IGameStateGateway _gateway = null!;

    [Inject]
    readonly IGameplayEntryCoordinator _coordinator = null!;

    protected abstract Task Win(bool nextLevel, string source);
    protected abstract Task Enter(LevelStatus status, string source);

    Task IGameplayGateway.Win(bool nextLevel, string source)
    {
        if (_coordinator.PendingReturnRequest is not { } waiting)
            return Win(nextLevel, source);
        _coordinator.PendingReturnRequest = null;
        if (waiting is IGameplayStateParams { GameParams: { } level })
            level.Source = source;
        return EnterCore(waiting, source, GameplayEntryOptions.None);
    }

    Task IGameplayGateway.Enter(LevelStatus status, string source) => Enter(status, source);

    /// <summary>Without a loading screen when <paramref name="source"/> says so.</summary>
    protected Task EnterCore(IGameStateParams parameters, string source, GameplayEntryOptions options) =>
        _gateway.EnterCore(
            parameters,
            source == GameParams.SEAMLESS_TRANSITION_SOURCE
                ? options | GameplayEntryOptions.SeamlessTransition
                : options
        );

    /// <summary>What waits stays so.</summary>
    protected Task EnterGameplay(IGameplayStateParams parameters) =>
        _gateway.EnterGameplay(parameters, GameplayEntryOptions.None);

    /// <summary>Nothing waits any more.</summary>
    protected Task EnterMeta(IGameStateParams? parameters = null)
    {
        _coordinator.PendingReturnRequest = null;
        return _gateway.EnterMeta(parameters);
    }
}

namespace Core.Gameplay;

/// <summary>Leaves a level that has ended.</summary>
public interface IGameplayGateway
{
    /// <param name="nextLevel">Whether to enter the next level rather than the home screen.</param>
    /// <param name="source">The reason, which is passed on to the next level.</param>
    Task Win(bool nextLevel, string source);

    /// <summary>Leaves a level that was not won.</summary>
    Task Enter(LevelStatus status, string source);
}

/// <summary>The base of all game modes' gateways. After a win it enters the pending level, if any.</summary>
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

    /// <summary>Enters a level, seamlessly if <paramref name="source"/> requests it.</summary>
    protected Task EnterCore(IGameStateParams parameters, string source, GameplayEntryOptions options) =>
        _gateway.EnterCore(
            parameters,
            source == GameParams.SEAMLESS_TRANSITION_SOURCE
                ? options | GameplayEntryOptions.SeamlessTransition
                : options
        );

    /// <summary>Enters a level and keeps the pending request.</summary>
    protected Task EnterGameplay(IGameplayStateParams parameters) =>
        _gateway.EnterGameplay(parameters, GameplayEntryOptions.None);

    /// <summary>Enters the home screen and drops the pending request.</summary>
    protected Task EnterMeta(IGameStateParams? parameters = null)
    {
        _coordinator.PendingReturnRequest = null;
        return _gateway.EnterMeta(parameters);
    }
}

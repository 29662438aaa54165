using Game.Core;

namespace Game.Shell;

/// <summary>Enters the first game states, at launch and again when the profile is replaced.</summary>
public sealed class GameStarter(
    IGameStateManager states,
    IProgressionManager progression,
    StartSequence start,
    Loop loop
) : IGameStarter
{
    bool _isRestartPending;

    public Task Enter(IScope? scope) => states.Enter<InitState, InitialTransition>(scope: scope);

    /// <summary>Enters the player's next level.</summary>
    public Task Start(IScope? scope) =>
        states.Enter<CoreState, LoadingTransition>(
            new CoreStateParams(new GameParams(progression.ActiveLevelID, "initial")),
            scope
        );

    [EventHandler(ApplicationEventSignal.RESTART)]
    async Task Restart()
    {
        if (_isRestartPending)
            return;
        _isRestartPending = true;
        await loop.Until(() => !start.IsRunning && !states.IsSwitching);
        _isRestartPending = false;
        await start.Run(nameof(GameStarter));
    }
}

using Game.Lives;
using Kernel.Session;

namespace Game.Core;

/// <summary>The base of the flows that end a level. They call the game mode's hooks, which can replace a step.</summary>
abstract class EndingFlow
{
    [Inject]
    protected readonly BaseWinLoseManager Mode = null!;

    [Inject]
    protected readonly LevelResult Result = null!;

    [Inject]
    protected readonly LivesManager Lives = null!;

    [Inject]
    protected readonly WindowManager Windows = null!;

    [Inject]
    protected readonly IGameplayGateway Gateway = null!;

    /// <summary><c>null</c> in the editor's preview, which must not move the player's progression.</summary>
    [Inject(Optional = true)]
    protected readonly IGameplayProgression? Progression = null;

    /// <summary><c>null</c> in the editor's preview, whose levels are not reported.</summary>
    [Inject(Optional = true)]
    readonly IGameplayTracker? _tracker = null;

    [Inject]
    readonly GamePlayStopWatch _stopWatch = null!;

    protected void Track(string eventPart) =>
        _tracker?.Track(eventPart, tricksInfo: true, Result.Source, _stopWatch.Elapsed, movesInfo: true);

    /// <summary>Counts the loss, exit or restart as a loss, once. It can no longer be revived.</summary>
    protected void CountLoss()
    {
        if (!Result.TryCount())
            return;
        Progression?.LevelLose();
        if (Result.Status == LevelStatus.Loss)
            Track("loss");
    }

    protected async Task<LivesRestoreResult> AskForLives(string source) =>
        (await Windows.Ask(new LivesRestoreWindowModel(source, silent: true))).Result;
}

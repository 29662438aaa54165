using Game.Lives;
using Kernel.Level;

namespace Game.Core;

/// <summary>Chooses the next game state after a level of the progression.</summary>
public sealed class GameplayGateway(IProgressionManager progression, LevelModel level, LivesManager lives)
    : BaseGameplayGateway
{
    protected override Task Win(bool nextLevel, string source) =>
        nextLevel
            ? EnterCore(
                new CoreStateParams(new GameParams(progression.ActiveLevelID, source)),
                source,
                GameplayEntryOptions.AllowRedirect
            )
            : EnterMeta();

    protected override Task Enter(LevelStatus status, string source) =>
        status == LevelStatus.Retry && lives.HasLives() && level.GameParams is { } again
            ? EnterGameplay(new CoreStateParams(new GameParams(again.LevelId, source)))
            : EnterMeta();
}

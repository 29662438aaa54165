using Game.Ports;

namespace Game.LevelCompletion;

/// <summary>Completes a level that is not being played.</summary>
public sealed class LevelCompletionService(IProgressionManager progression, RewardManager rewards)
{
    [Inject]
    readonly ICoinStreakManager _coinStreak = null!;

    /// <summary>Advances the progression and pays the level's reward, without any screen.</summary>
    public void CompleteInBackground(int globalLevelID)
    {
        var difficulty = progression.GetLevelDifficulty(globalLevelID);
        var entries = progression.GetLevelReward(difficulty).Reward?.Entries ?? [];
        var reward = new Reward(_coinStreak.MultiplyRewards(entries));
        progression.LevelWin(checkGroup: difficulty != Difficulty.Normal);
        rewards.StoreAndApply(
            new(TransactionType.Game, PayloadGenerator.Generate(), reward, TransactionSource.LEVEL_WIN)
        );
    }
}

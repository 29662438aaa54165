using Kernel.CoreFeatures;
using Kernel.Level;

namespace Kernel.Session;

public interface IGameplayInitializer
{
    /// <summary>Builds the requested level. Throws with a one-line message if it cannot be played.</summary>
    Task Initialize(GameParams? gameParams);
}

public interface IDynamicDifficultyManager
{
    /// <summary>Adjusts a level whose data is set but which is not built yet.</summary>
    void ApplyDifficulty();
}

/// <summary>Builds a level of the player's progression, varying the look of looped levels.</summary>
public sealed class GameplayInitializer(LevelModel level, IProgressionManager progression) : IGameplayInitializer
{
    [Inject]
    readonly IDynamicDifficultyManager _difficulty = null!;

    [Inject]
    readonly CoreFeaturesManager _coreFeatures = null!;

    [Inject]
    readonly ILevelTutorials _tutorials = null!;

    public Task Initialize(GameParams? gameParams)
    {
        level.GameParams = gameParams is null or { IsEmpty: true }
            ? new(progression.ActiveLevelID, "admin")
            : gameParams;
        level.Attempt = progression.LoseStreak;
        level.Loop = progression.IsLoopActive();
        level.LevelInfo = progression.GetLevelInfo(level.GameParams.LevelId)
            ?? throw new InvalidDataException($"[ProgressionLevel] There is no level {level.GameParams.LevelId + 1}");
        level.LevelReward = progression.GetLevelReward(level.Difficulty);

        var data = LevelData.Parse(level.LevelInfo.LevelDataReference.Load());
        level.SetData(data, Vary(data, level.LevelInfo));
        _difficulty.ApplyDifficulty();
        level.Initialize();
        _tutorials.ReloadTutorials();
        level.HasCreatedTutorial = _tutorials.HasCreatedTutorials();
        _coreFeatures.OnLevelInit(level);
        return Task.CompletedTask;
    }

    /// <summary>Picks a looped level's color shift and mirroring, the same on every attempt.</summary>
    /// <returns>The color shift.</returns>
    int Vary(LevelData data, ILevelInfo info)
    {
        if (!level.Loop)
        {
            Log.Info($"[ProgressionLevel] Load Level {info.LayoutId}");
            return 0;
        }
        var random = new Random(progression.GlobalLevelID);
        var variation = random.Next(0, 10) < 6 ? -1 : random.Next(0, 10);
        var flipX = variation >= 0 && variation % 3 != 1;
        var shiftColor = variation + 1;
        data.Flip(flipX, false);
        Log.Info(
            $"[ProgressionLevel] Load Level {info.LayoutId} -> flipX={flipX}/flipY={false}/shiftColor={shiftColor}"
        );
        return shiftColor;
    }
}

using Kernel.Level;

namespace Kernel.Session;

public interface IGameplayInitializer
{
    /// <summary>Builds the level that is asked for. Fails with one readable line when it cannot be played.</summary>
    Task Initialize(GameParams? gameParams);
}

/// <summary>Builds a level of the player's progression. Those played again look different.</summary>
public sealed class GameplayInitializer(LevelModel level, IProgressionManager progression) : IGameplayInitializer
{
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
        level.Initialize();
        return Task.CompletedTask;
    }

    /// <summary>A level played again often wears other colours, and may be mirrored: the same on every attempt.</summary>
    /// <returns>How far the colours are turned on.</returns>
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

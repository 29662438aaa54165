using Kernel.Configs;
using Kernel.Level;
using Kernel.Session;

namespace Game.Core;

/// <summary>Writes the story of each level into the log, until somebody collects it.</summary>
public sealed class GameplayTracker(LevelModel level, GameSpeedManager speed, GamePlayStopWatch stopWatch, ProgressionConfigProvider config)
    : IGameplayTracker
{
    public void TrackStartLevel() => Write("start", Common().Append(("source", level.GameParams?.Source ?? "init")));

    public void Track(string eventPart, string? source)
    {
        var properties = Common().Append(("revive", level.Revives)).Append(("moves", level.UserInteraction));
        if (!string.IsNullOrEmpty(source)) properties = properties.Append(("source", source));
        if (stopWatch.Elapsed > 0) properties = properties.Append(("timer", (int)stopWatch.Elapsed));
        Write(eventPart, properties);
    }

    IEnumerable<(string Name, object? Value)> Common() =>
    [
        ("attempt", level.Attempt + 1),
        ("curve_id", config.CurveID),
        ("difficulty", level.Difficulty),
        ("loop", level.Loop ? 1 : 0),
        ("layout", level.LevelInfo?.LayoutId),
        ("layout_rev", level.LevelInfo?.Version ?? 1),
        ("layout_version", level.LevelData.Version),
        ("target_index", level.LevelData.CellBlocks.Count),
        ("speed_up", speed.SpeedIdx > 0),
        ("speed", speed.SpeedIdx + 1),
        ("lever_use", level.LeverUse),
    ];

    static void Write(string eventPart, IEnumerable<(string Name, object? Value)> properties) =>
        Log.Info($"[Analytics] level_{eventPart} {string.Join(' ', properties.Select(p => $"{p.Name}={p.Value}"))}");
}

using Core.Analytics;
using Game.Boosters;
using Kernel.Configs;
using Kernel.Level;
using Kernel.Mechanics.ReverseLevers;
using Kernel.Session;

namespace Game.Core;

/// <inheritdoc/>
public sealed class GameplayTracker(LevelModel level, GameSpeedManager speed, ProgressionConfigProvider config, QMX qmx)
    : IGameplayTracker
{
    [Inject(Optional = true)]
    readonly IDeferredAnalyticsManager? _deferred = null;

    [Inject(Optional = true)]
    readonly HelpersStatistics? _helpers = null;

    public void TrackStartLevel()
    {
        qmx.SetParameter("game_id", level.GameParams?.GameID);
        Track("start", tricksInfo: false, level.GameParams?.Source ?? "init", timer: 0, movesInfo: false);
    }

    public IDeferredAnalyticsEvent? StoreEvent(
        string name,
        bool tricksInfo,
        string? source,
        float timer,
        bool movesInfo
    ) => _deferred?.StoreEvent(name, Describe(tricksInfo, source, timer, movesInfo));

    public void RemoveEvent(IDeferredAnalyticsEvent? stored) => _deferred?.CancelEvent(stored);

    public void Track(string eventPart, bool tricksInfo, string? source, float timer, bool movesInfo) =>
        qmx.LogEvent($"level_{eventPart}", Describe(tricksInfo, source, timer, movesInfo));

    Properties Describe(bool tricksInfo, string? source, float timer, bool movesInfo)
    {
        var properties = new Properties
        {
            { "attempt", level.Attempt + 1 },
            { "curve_id", config.CurveID },
            { "difficulty", level.Difficulty },
            { "loop", level.Loop ? 1 : 0 },
            { "layout", level.LevelInfo?.LayoutId },
            { "layout_rev", level.LevelInfo?.Version ?? 1 },
            { "layout_version", level.LevelData.Version },
            { "target_index", level.Containers },
            { "speed_up", speed.SpeedIdx > 0 },
            { "speed", speed.SpeedIdx + 1 },
            { "lever_use", level.LeverUse },
        };
        if (tricksInfo)
            properties.Add("revive", level.Revives);
        if (movesInfo)
            properties.Add("moves", level.UserInteraction);
        if (tricksInfo && _helpers != null)
            foreach (var (name, uses) in _helpers.UsageStatistics)
                properties.Add($"trick_{name}", uses);
        if (!string.IsNullOrEmpty(source))
            properties.Add("source", source);
        if (timer > 0)
            properties.Add("timer", (int)timer);
        return properties;
    }

    [EventHandler(GameStateEvent.CHANGE)]
    void OnLeave() => qmx.SetParameter("game_id", null);
}

namespace Game.Economy.SkipLevel;

sealed class SkipLevelTracker(QMX qmx, IProgressionManager progression, IProgressionConfigProvider config)
{
    /// <summary>Reports the win of a skip that was completed at start-up, without its level being loaded.</summary>
    public void TrackRecoveredWin(string gameID)
    {
        var info = progression.GetLevelInfo(progression.ActiveLevelID);
        qmx.LogEvent(
            "level_win",
            new()
            {
                { "game_id", gameID },
                { "attempt", progression.LoseStreak + 1 },
                { "curve_id", config.CurveID },
                { "difficulty", progression.GetLevelDifficulty(progression.GlobalLevelID) },
                { "loop", progression.IsLoopActive() ? 1 : 0 },
                { "layout", info?.LayoutId },
                { "layout_rev", info?.Version ?? 1 },
                { "target_index", 0 },
                { "speed_up", false },
                { "speed", 1 },
                { "lever_use", 0 },
                { "revive", 0 },
                { "moves", 0 },
                { "source", SkipLevelManager.Source },
            }
        );
    }
}

namespace Game.Progression;

/// <inheritdoc cref="IProgressionManager"/>
public sealed class ProgressionManager(
    IProfileManager profiles,
    IProgressionConfigProvider config,
    ExtendedLevelsPackProvider packs,
    EventDispatcher dispatcher
) : IProgressionManager, IInitialize, IDisposable
{
    [Inject]
    readonly QMX _qmx = null!;
    readonly LoopLevels _loopLevels = new(config);

    public int ActiveLevelID => Profile.Loop ? Profile.LevelLoopCurrentID : Profile.LevelActiveID;
    public int GlobalLevelID => Profile.LevelGlobalID;
    public int WinStreak => Profile.WinStreak;
    public int LoseStreak => Profile.LoseStreak;
    public bool DeferredLose => Profile.DeferredLose;

    ProgressionProfile Profile => profiles.Get<ProgressionProfile>();

    public void Initialize() => config.Updated += CountLevels;

    public void Dispose() => config.Updated -= CountLevels;

    public bool IsLoopActive() => Profile.Loop;

    public ILevelInfo? GetLevelInfo(int activeLevelID) =>
        packs.TryGetLevelInfo(activeLevelID, out var extended) ? extended : config.Levels.GetLevel(activeLevelID);

    public Difficulty GetLevelDifficulty(int globalLevelID) =>
        IsLevelHard(globalLevelID) ? Difficulty.Hard : Difficulty.Normal;

    public ILevelReward GetLevelReward(Difficulty difficulty) =>
        difficulty == Difficulty.Normal ? config.NormalLevelReward : config.HardLevelReward;

    public bool IsLevelHard(int globalLevelID) => _loopLevels.IsHard(globalLevelID);

    public void LevelWin(bool checkGroup)
    {
        var profile = Profile;
        profile.WinStreak++;
        profile.LoseStreak = 0;
        profile.LevelGlobalID++;
        profile.LastWinTimestamp = TimeMachine.NowUnixSeconds();
        PeriodExtensions.LastWinTimestamp = profile.LastWinTimestamp;
        if (profile.Loop)
            profile.LevelLoopID++;
        else
        {
            profile.SaveHistory(profile.LevelActiveID++);
            Log.Info(
                $"[ProgressionLevel] Move CurrentLayout={profile.LevelActiveID} -> NextLayout={profile.LevelActiveID + 1}"
            );
        }

        // Levels may have been added while the player was looping.
        if (checkGroup)
            CountLevels();
        var isBeyond = profile.LevelActiveID >= profile.TotalLevels;
        if (isBeyond || checkGroup)
            profile.Loop = isBeyond;
        if (profile.Loop)
        {
            if (profile.LevelLoopID > profile.TotalLevels)
            {
                profile.LevelLoopID = 0;
                profile.LoopStep++;
            }
            SelectNextLevel();
        }
        Publish(ProgressionEvent.PUBLISH, GlobalLevelID - 1);
        RefreshProperties();
    }

    public void LevelStart() => Profile.DeferredLose = false;

    public void LevelStarted() => Publish(ProgressionEvent.START, GlobalLevelID - 1);

    public void LevelLose()
    {
        Profile.WinStreak = 0;
        Profile.LoseStreak++;
        Publish(ProgressionEvent.PUBLISH, GlobalLevelID);
    }

    public void ResetStats()
    {
        Profile.WinStreak = Profile.LoseStreak = 0;
        Publish(ProgressionEvent.PUBLISH, GlobalLevelID);
    }

    public void Deferred(int attempt, bool lose)
    {
        Profile.LoseStreak = attempt;
        Profile.DeferredLose = lose;
    }

    /// <summary>Moves the player to a level number, as if all earlier levels had been won.</summary>
    public void ForceChangeCurrentLevel(int number)
    {
        var profile = Profile;
        var id = Math.Max(0, number - 1);
        profile.LevelActiveID = Math.Min(profile.TotalLevels, id);
        profile.LevelLoopID = Math.Max(0, id - profile.TotalLevels) % Math.Max(1, profile.TotalLevels);
        profile.LevelGlobalID = id;
        profile.Loop = id >= profile.TotalLevels;
        if (profile.Loop)
            SelectNextLevel();
        RefreshProperties();
    }

    [EventHandler(ProfileEventSignal.LOADED)]
    [EventHandler(ApplicationEventSignal.RESTART)]
    public void RefreshProperties()
    {
        if (Profile.TotalLevels == 0)
            CountLevels();
        PeriodExtensions.LastWinTimestamp = Profile.LastWinTimestamp;
        _qmx.SetParameter("global_level", GlobalLevelID + 1);
    }

    void CountLevels() => Profile.TotalLevels = config.Levels.TotalLevels;

    void SelectNextLevel()
    {
        var (current, total) = (Profile.LevelLoopCurrentID, Profile.TotalLevels);
        var (next, steps) = _loopLevels.Choose(current, GlobalLevelID, total, Profile.LoopHistory, GetLevelInfo);
        Log.Info(
            $"[ProgressionLevel] SelectNextLevel({total}) CurrentLayout={current + 1} -> NextLayout={next + 1} steps {steps}"
        );
        Profile.SaveHistory(next);
    }

    void Publish(string type, int hardAs) =>
        dispatcher.Dispatch(new ProgressionEvent(type, GlobalLevelID, IsLevelHard(hardAs), WinStreak, LoseStreak));
}

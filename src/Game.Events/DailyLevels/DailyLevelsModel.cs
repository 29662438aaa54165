using System.Diagnostics.CodeAnalysis;
using Game.Competitions.Leaderboards;
using Game.Events.LevelModes;
using Game.Identity;
using Game.Meta.LiveOps;

namespace Game.Events.DailyLevels;

enum ResultType
{
    None = 0,

    /// <summary>A rewarded place.</summary>
    Task2 = 1,

    /// <summary>The first place, which adds its bonus.</summary>
    Task3 = 2,
}

/// <summary>Offers one level a day. The best time ranks the player among bots, and the place pays when the day ends.</summary>
sealed partial class DailyLevelsModel(DailyLevelsConfig config, DailyLevelsRecord record)
    : DayModeModel("dailylevel"),
        IDailyLevelModelContext
{
    const float NetworkRetrySeconds = 5;

    [Inject]
    readonly PlayerManager _player = null!;

    public override string Name => "DailyLevels";
    public override DailyLevelsConfig Config => config;
    public override DailyLevelsRecord Record => record;
    public override DailyLevelsVisual Visual => config.Visual;
    public override int CurrentLevelID => record.CurrentLevelID;
    public DailyLevelConfig CurrentLevel => config.GetLevel(CurrentLevelID);

    protected override int CycleDays => config.TotalLevels;

    Reward? FirstPlaceBonus => config.Balance.LeaderboardSettings.FirstPlaceBonusReward;
    LeaderboardUser PlayerRow => new(_player, PlayerActualPlace, PlayerActualScore);

    public override ILevelReward? GetLevelReward() =>
        PlayerActualScore == 0
            ? config.GameplayBalance.LevelCompleteInTimeReward
            : config.GameplayBalance.BaseLevelCompleteReward;

    public void OnLevelWin(int time)
    {
        TrackReward(DailyLevelsWinLoseManager.WinSource);
        // A score of 0 means that there is no time.
        if (PlayerActualScore == 0 || time < PlayerActualScore)
            SetScore(Math.Max(1, time));
    }

    public bool TryGetPlaceholderInjection([NotNullWhen(true)] out IUIModuleInjection? injection)
    {
        injection = IsActive ? new DailyLevelsPlaceholderInjection(Visual.Placeholder, ID, PlayerRow) : null;
        return injection != null;
    }

    /// <summary>Returns the day's tasks: a win, each rewarded range of places, and the first place.</summary>
    public IEnumerable<(Reward? Reward, bool Completed)> GetTasksRewards()
    {
        var finalPlace = record.ResultsLocked && PlayerActualScore > 0 ? PlayerActualPlace : 0;
        yield return (config.GameplayBalance.LevelCompleteInTimeReward?.Reward, PlayerActualScore > 0);
        foreach (var entry in GetConfig(Board)!.Rewards)
            yield return (entry.Reward, finalPlace > 0 && entry.Places.Contains(finalPlace));
        yield return (FirstPlaceBonus, finalPlace == 1);
    }

    public ResultType CalculateReward(int place, out RewardModel? rewardModel)
    {
        rewardModel = null;
        if (GetReward(Board, place)?.Reward is not { } reward)
            return ResultType.None;
        Reward?[] rewards = [reward, place == 1 ? FirstPlaceBonus : null];
        rewardModel = new(
            TransactionType.Game,
            rewards.OfType<Reward>().Select(part => (PayloadGenerator.Generate(), part)),
            place == 1 ? "dailylevel_target" : "dailylevel_top"
        );
        return place == 1 ? ResultType.Task3 : ResultType.Task2;
    }

    public override Properties Describe() =>
        new()
        {
            { "loop", record.Loop ? 1 : 0 },
            { "layout", CurrentLevel.LayoutId },
            { "dl_number", $"DailyLevel_{DaysFromStart + 1}" },
        };

    protected override void Prepare()
    {
        if (Device.IsNetworkReachable)
            base.Prepare();
    }

    protected override WindowModel MainWindow(string source) =>
        Device.IsNetworkReachable ? new DailyLevelsMainWindowModel(this) : AlertWindowModel.NoConnection();

    protected override async Task<bool> CheckAccess()
    {
        if (Device.IsNetworkReachable)
            return true;
        await Windows.Ask(AlertWindowModel.NoConnection());
        Hide();
        return false;
    }

    protected override LevelModeStateParams CreateRequest(GameParams gameParams) =>
        new DailyLevelsStateParams(this, gameParams);

    protected override async Task Settle()
    {
        while (!Device.IsNetworkReachable)
            await Loop.Delay(NetworkRetrySeconds, DestroyToken);
        if (!IsInResultState || !await FreezeLeaderboard())
            return;

        record.ResultsLocked = true;
        var shown = PlayerActualScore > 0 ? PayPlace() : Task.CompletedTask;
        Track("daily_level_complete", ("place", PlayerActualPlace), ("timer ", PlayerActualScore));
        Dispatcher.Dispatch(new DailyLevelsEvent(DailyLevelsEvent.RESULTS_LOCKED, this));
        await shown;
    }

    protected override void BeginDay(int dayOfCycle)
    {
        SelectLevel(dayOfCycle);
        record.LeaderboardRecord = null;
        Track("daily_level_initiate");
    }

    protected override void SelectLevel(int index) => record.CurrentLevelID = index;

    protected override void OnDayChanged()
    {
        StartLeaderboard();
        base.OnDayChanged();
    }

    protected override void AnnounceNewLevel() =>
        Dispatcher.Dispatch(new DailyLevelsEvent(DailyLevelsEvent.LEVEL_CHANGED, this));

    /// <summary>Stores the place's reward at once, and completes when the result has been shown.</summary>
    Task PayPlace()
    {
        if (PlayerActualPlace == 1)
            CountCompleted();
        var result = CalculateReward(PlayerActualPlace, out var reward);
        if (reward == null)
            return EnqueueResult(_ => ShowLoseWindow());
        StoreResult(reward, "dailylevels.name");
        TrackReward(reward.Source);
        return EnqueueResult(async _ => await Rewards.Apply(reward, CreateResultScreen(result, reward)).HideInitiation);
    }

    Task ShowLoseWindow() => Ask(new FeatureWindowModel(this, Visual.LoseWindow));

    DailyLevelsResultScreenModel CreateResultScreen(ResultType result, RewardModel reward)
    {
        var leaders = LeaderboardUser.Of(this, Board).Select(entry => entry.User).TakeWhile(user => user.Place <= 3);
        return new(result, PlayerRow, [.. leaders], reward.Rewards, Visual.ResultScreen);
    }

    void TrackReward(string source) => Track("daily_level_reward", ("place", PlayerActualPlace), ("source", source));
}

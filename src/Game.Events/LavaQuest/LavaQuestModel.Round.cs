using Game.Identity;

namespace Game.Events.LavaQuest;

// The rules of a round. Nothing runs between levels: the crowd is drawn anew at each result.
sealed partial class LavaQuestModel
{
    public const string RewardSource = "lavaquest",
        BonusSource = "AdLavaQuestReward";

    /// <summary>The name under which quests count won stages.</summary>
    const string StageCounter = "LavaQuest.Stage";

    [Inject]
    readonly AvatarConfig _avatars = null!;

    [Inject]
    readonly PlayerManager _player = null!;

    [Inject]
    readonly RewardManager _rewards = null!;

    public IReadOnlyList<LavaQuestBalanceStage> Stages => config.Balance.Stages;
    public LavaQuestState CurrentState => record.CurrentState;
    public LavaQuestState LastViewedState => record.LastViewedState;
    public LavaQuestBalanceStage CurrentStage => Stages[CurrentState.Stage];

    /// <summary>The stage of the round. It differs from <see cref="CurrentStage"/> after the last win.</summary>
    public LavaQuestBalanceStage PlayedStage => Stages[LastViewedState.Stage];

    public bool IsOnCooldown => Now < record.CooldownEndDate;
    public long CountdownCooldown => Math.Max(0, record.CooldownEndDate - Now);

    /// <summary>Whether a level of the round was lost, or its result never came.</summary>
    public bool IsRoundLost => record.LostLastMatch || record.MatchStarted;

    /// <summary>Gathers a new crowd for the current stage. The player has not joined it yet.</summary>
    public void DealRound()
    {
        CurrentState.PlayerScore = LastViewedState.PlayerScore = 0;
        CurrentState.ParticipantsNumber = LastViewedState.ParticipantsNumber = CurrentStage.ParticipantsAmount;
        LastViewedState.Stage = CurrentState.Stage;
        record.LostLastMatch = record.TargetReached = record.Seen = false;
        record.LastBonusSeen = -1;
        record.BotAvatars = [_player.Avatar?.AssetGUID ?? "", .. DrawAvatars().Take(CurrentStage.ParticipantsAmount)];
    }

    public void Start()
    {
        if (!record.Started)
        {
            record.Started = true;
            LastViewedState.Stage = CurrentState.Stage;
            record.Attempt++;
        }
        Dispatcher.Dispatch(Signal(LoadableLavaQuestEvent.STARTED));
        TrackRound("lava_quest_start");
    }

    public void OnLevelWin()
    {
        record.MatchStarted = false;
        if (record.LostLastMatch || record.TargetReached)
            return;
        TrackRound("lava_quest_round_complete");
        CurrentState.PlayerScore = Math.Min(CurrentState.PlayerScore + 1, PlayedStage.MaxLevels);
        CurrentState.ParticipantsNumber = PlayedStage.GetParticipantsOnStage(CurrentState.PlayerScore - 1);
        if (CurrentState.PlayerScore < PlayedStage.MaxLevels)
            return;
        record.TargetReached = true;
        CurrentState.Stage = (CurrentState.Stage + 1) % Stages.Count;
    }

    public void OnLevelLose()
    {
        record.MatchStarted = false;
        if (record.TargetReached)
            return;
        TrackRound("lava_quest_round_loss");
        record.LostLastMatch = true;
        // The range may be that of the last win again, and nobody climbs back out of the lava.
        var drawn = PlayedStage.GetParticipantsOnStage(Math.Max(1, CurrentState.PlayerScore - 1));
        CurrentState.ParticipantsNumber = Math.Min(drawn, CurrentState.ParticipantsNumber);
    }

    /// <summary>Marks one more win as shown.</summary>
    public void IncrementProgress()
    {
        LastViewedState.PlayerScore++;
        LastViewedState.ParticipantsNumber = CurrentState.ParticipantsNumber;
    }

    /// <summary>Marks everything that has happened in the round as shown.</summary>
    public void CatchUp()
    {
        LastViewedState.PlayerScore = CurrentState.PlayerScore;
        LastViewedState.ParticipantsNumber = CurrentState.ParticipantsNumber;
    }

    /// <summary>Stores the player's share of a won stage and ends the round.</summary>
    /// <returns><c>null</c> if no prize is due.</returns>
    public RewardModel? WinRound()
    {
        if (!record.TargetReached)
            return null;
        CatchUp();
        CurrentState.LastParticipantsNumber = CurrentState.ParticipantsNumber;
        var payload = PayloadGenerator.Generate();
        var share = PlayedStage.ShareAmong(Math.Max(1, CurrentState.ParticipantsNumber));
        var prize = new RewardModel(TransactionType.Game, payload, share, RewardSource)
        {
            Header = Visual.RewardScreenHeader,
            Notice = Visual.RewardScreenDescription,
            Footer = Visual.RewardScreenFooter,
        };
        _rewards.Store(prize);
        TrackWon("lava_quest_stage_complete", ("payload", payload));
        Dispatcher.Dispatch(new EventCounterEvent(StageCounter, 1));
        var isLast = LastViewedState.Stage == Stages.Count - 1;
        if (isLast)
        {
            CountCompleted();
            TrackWon("lava_quest_win");
        }
        StartCooldown(isLast ? config.Balance.LastStageCooldown : config.Balance.WinCooldown);
        record.Attempt = 0;
        return prize;
    }

    public void LoseRound()
    {
        record.LostLastMatch = true;
        StartCooldown(config.Balance.LoseCooldown);
    }

    /// <summary>Returns the reward of the bonus platform at a score, unless there is none or it has been taken.</summary>
    public Reward? GetBonus(int level) =>
        string.IsNullOrWhiteSpace(config.AdPlacementId) || record.LastBonusSeen >= level
            ? null
            : PlayedStage.GetBonusPlatformReward(level);

    /// <summary>Grants a bonus platform's reward after its advert, and completes when its screen has closed.</summary>
    public async Task TakeBonus(int level)
    {
        if (GetBonus(level) is not { } bonus)
            return;
        record.LastBonusSeen = level;
        var reward = new RewardModel(TransactionType.Advt, PayloadGenerator.Generate(), bonus, BonusSource);
        await _rewards.StoreAndApply(reward, RewardScreenModel.For(reward)).HideCompletion;
    }

    /// <summary>Ends the round. A cooldown that would outlast the event ends that too.</summary>
    void StartCooldown(long seconds)
    {
        LeaveRound();
        record.CooldownEndDate = Now + seconds;
        AnnounceWidgetRefresh();
        if (Countdown < seconds)
            Complete();
    }

    void LeaveRound() =>
        record.Started = record.Introduced = record.TargetReached = record.MatchStarted = record.Seen = false;

    /// <summary>Returns avatars without end. None repeats before all have been used.</summary>
    IEnumerable<string> DrawAvatars()
    {
        var pool = _avatars.Items.Select(avatar => avatar.AssetGUID ?? "").ToArray();
        while (pool.Length > 0)
        {
            SharedRandom.Source.Shuffle(pool);
            foreach (var avatar in pool)
                yield return avatar;
        }
    }
}

using Game.Meta.Quests;
using Game.Quests;
using Game.Services.Analytics;
using Newtonsoft.Json;

namespace Game.Events.Bingo;

/// <summary>Measures how far an item's balance has risen. Spending lowers the progress again.</summary>
[JsonPolymorph]
sealed class BingoItemAccumulationTaskConfig : DailyQuestItemTaskConfig
{
    public override Type ModelType => typeof(BingoItemAccumulationTaskModel);
    public override Type RecordType => typeof(BingoItemAccumulationQuestRecord);
}

sealed class BingoItemAccumulationTaskModel(ItemManager items)
    : QuestModel<BingoItemAccumulationTaskResult, BingoItemAccumulationTaskConfig, BingoItemAccumulationQuestRecord>,
        IBingoProgressSource
{
    public void MatchProgress()
    {
        if (items.IsRegistered(TaskConfig!.Item))
            Record.StartBalance = items.Get<ConsumablePack>(TaskConfig.Item).Amount - Record.Progress;
    }

    protected override void Apply(BingoItemAccumulationTaskResult result)
    {
        if (result.Pack.Reference != TaskConfig!.Item)
            return;
        if (Record is { StartBalance: < 0, Progress: < 1 })
            Record.StartBalance = result.CurrentBalance - result.Pack.Amount;
        Record.Progress = Math.Max(0, result.CurrentBalance - Record.StartBalance);
    }
}

/// <summary>Measures the minutes of an item's unlimited use that the player receives.</summary>
[JsonPolymorph]
sealed class BingoUnlimitedItemEarnTaskConfig : DailyQuestItemTaskConfig
{
    public override Type ModelType => typeof(BingoUnlimitedItemEarnTaskModel);
    public override Type RecordType => typeof(BingoUnlimitedItemEarnQuestRecord);
}

sealed class BingoUnlimitedItemEarnTaskModel
    : QuestModel<BingoUnlimitedItemEarnTaskResult, BingoUnlimitedItemEarnTaskConfig, BingoUnlimitedItemEarnQuestRecord>,
        IBingoProgressSource
{
    public void MatchProgress() => Record.AccumulatedPeriod = (long)Record.Progress * TimeMachine.MINUTE_IN_S;

    protected override void Apply(BingoUnlimitedItemEarnTaskResult result)
    {
        if (result.Pack.Reference != TaskConfig!.Item || result.Pack.Period < 1)
            return;
        Record.AccumulatedPeriod += result.Pack.Period;
        Record.Progress = (int)(Record.AccumulatedPeriod / TimeMachine.MINUTE_IN_S);
    }
}

/// <summary>Counts the days on which the game is started.</summary>
[JsonPolymorph]
sealed class BingoLoginDaysTaskConfig : QuestTaskConfig
{
    /// <summary>Whether a skipped day starts the count again.</summary>
    [JsonProperty("RequireStreak")]
    public bool RequireStreak { get; init; }

    public override Type ModelType => typeof(BingoLoginDaysTaskModel);
    public override Type RecordType => typeof(BingoLoginDaysRecord);
}

sealed class BingoLoginDaysTaskModel
    : QuestModel<BingoLoginDaysTaskResult, BingoLoginDaysTaskConfig, BingoLoginDaysRecord>
{
    protected override void Apply(BingoLoginDaysTaskResult result)
    {
        if (result.LocalDayIndex == Record.LastLoginDay)
            return;
        var isBroken = TaskConfig!.RequireStreak && result.LocalDayIndex != Record.LastLoginDay + 1;
        Record.Progress = isBroken ? 1 : Record.Progress + 1;
        Record.LastLoginDay = result.LocalDayIndex;
    }
}

/// <summary>Measures the minutes of play since the run started.</summary>
[JsonPolymorph]
sealed class BingoPlayTimeSumTaskConfig : QuestTaskConfig
{
    public override Type ModelType => typeof(BingoPlayTimeSumTaskModel);
    public override Type RecordType => typeof(BingoQuestRecord);
}

sealed class BingoPlayTimeSumTaskModel(SessionManager sessions)
    : QuestModel<BingoPlayTimeSumTaskResult, BingoPlayTimeSumTaskConfig, BingoQuestRecord>
{
    protected override void Apply(BingoPlayTimeSumTaskResult result)
    {
        sessions.Refresh();
        if (sessions.GetUptime(result.StartTimestamp, duration: true) is >= 0 and var seconds)
            Record.Progress = (int)(seconds / TimeMachine.MINUTE_IN_S);
    }
}

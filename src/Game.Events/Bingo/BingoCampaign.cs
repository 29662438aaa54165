using Game.Meta.LiveOps;
using Game.Quests;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.Bingo;

sealed class BingoManager : FeatureManager<BingoModel>, IQuestTaskHandler
{
    public void HandleResult(IQuestResult result)
    {
        for (var i = 0; i < Controllers.Count; i++)
            (Controllers[i].Model as BingoModel)?.HandleQuestResult(result);
    }
}

[ActionPriority]
static class BingoActionPriorities
{
    public const string BingoDisplay = "BingoDisplay";
    public const string BingoResult = "BingoResult";
}

sealed class BingoEvent(string type, BingoModel bingo) : Event(type)
{
    public const string COMPLETED = "BingoEvent.COMPLETED";
    public const string CONCLUDED = "BingoEvent.CONCLUDED";

    /// <summary>A cell has been opened or completed.</summary>
    public const string BOARD_UPDATED = "BingoEvent.BOARD_UPDATED";

    public BingoModel Bingo => bingo;
}

/// <summary>Reminds the player of the board halfway through a run.</summary>
sealed class BingoNotificationProducer(BingoManager manager) : INotificationProducer
{
    const string HALF_DURATION_KEY = "bingo.notif1";

    public IReadOnlyList<string> NotificationKeys => [HALF_DURATION_KEY];

    public IReadOnlyList<Notification> ProduceNotification() =>
        Produce(
            manager.Models.FirstOrDefault(model => model is { IsActive: true, IsExpired: false, IsDisposed: false })
        );

    public IReadOnlyList<Notification> ProduceNotification(string debugKey) =>
        debugKey == HALF_DURATION_KEY ? Produce(manager.Models.FirstOrDefault()) : [];

    static IReadOnlyList<Notification> Produce(BingoModel? model)
    {
        if (
            model is not { Duration: > 0, Countdown: > 0 }
            || model.Config.GetNotification(HALF_DURATION_KEY) is not { } data
        )
            return [];
        var halfway = model.FinishTimestamp - model.Duration / 2;
        return halfway > TimeMachine.NowUnixSeconds() ? [data.At(halfway)] : [];
    }
}

[JsonPolymorph]
sealed class BingoProfile : LiveEventProfile<BingoRecord>
{
    [JsonProperty("Bingo")]
    public override List<BingoRecord> Records { get; } = [];
}

[JsonPolymorph]
sealed class DurationBingoTiming : DurationTiming;

[JsonPolymorph]
sealed class CalendarBingoTiming : CalendarTiming;

/// <summary>Bingo opens by itself only through its display triggers.</summary>
[JsonPolymorph]
sealed class TriggerBingoSettings : TriggerSettings
{
    [JsonIgnore]
    public override bool AutoDisplay => false;
}

[LCSupertype("LoadableBingo")]
sealed class LoadableBingoConfig : LoadableFeatureConfig<LoadableBingoProfile, LoadableBingoRecord>
{
    [JsonProperty("BingoConfig")]
    public BingoConfig? BingoConfig { get; init; }

    public override FeatureConfig? Feature => BingoConfig;
}

[JsonPolymorph]
sealed class LoadableBingoRecord(string id) : LoadableFeatureRecord(id)
{
    [JsonProperty("Bingo")]
    public BingoProfile Bingo { get; init; } = new();

    public override ProfileRecord Data => Bingo;
}

[JsonPolymorph]
sealed class LoadableBingoProfile : LCProfile<LoadableBingoRecord>;

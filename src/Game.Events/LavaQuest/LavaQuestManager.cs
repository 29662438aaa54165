using Game.Economy.Offers;
using Game.Meta.LiveOps;

namespace Game.Events.LavaQuest;

sealed class LavaQuestEvent(string type, LavaQuestModel model) : Event(type)
{
    public const string INSTANCED = "LavaQuestEvent.INSTANCED";

    /// <summary>The start has been requested. The status changes when its turn in the queue comes.</summary>
    public const string ACTIVATED = "LavaQuestEvent.ACTIVATED";
    public const string COMPLETED = "LavaQuestEvent.COMPLETED";
    public const string CONCLUDED = "LavaQuestEvent.CONCLUDED";
    public const string DESTROYED = "LavaQuestEvent.DESTROYED";

    /// <summary>The main window has opened, and the rules have closed if they came with it.</summary>
    public const string OPENED = "LavaQuestEvent.OPENED";
    public const string WIDGET_REFRESH = "LavaQuestEvent.WIDGET_REFRESH";

    public LavaQuestModel Model => model;
}

static class LoadableLavaQuestEvent
{
    /// <summary>The player has joined a round. It is sent as a <see cref="LavaQuestEvent"/>.</summary>
    public const string STARTED = "LoadableLavaQuestEvent.STARTED";

    /// <summary>Makes an open main window show the record again.</summary>
    public const string CHEAT_REFRESH = "LoadableLavaQuestEvent.CHEAT_REFRESH";
}

[ActionPriority]
static class LavaQuestActionPriorities
{
    public const string LavaQuestStart = "LavaQuestStart";
    public const string LavaQuestDisplay = "LavaQuestDisplay";
    public const string LavaQuestResult = "LavaQuestResult";
}

sealed class LavaQuestManager : FeatureManager<LavaQuestModel>
{
    public override int Priority => 30;

    protected override string CheatHeader => "Lava Quest";

    [Inject]
    void AddOfferHero(AssetRegistry assets) => assets.AddHero("offer.lavaquest", LavaArt.Hoard);
}

[JsonPolymorph]
sealed class RequirementLavaQuestAnyActive : RequirementAnyActive<LavaQuestModel>;

sealed class LavaQuestNotificationProducer : FeatureNotifications<LavaQuestModel>
{
    public const string NOTIFICATION_LAVA_QUEST_START = "lavaquest.notif1";
    public const string NOTIFICATION_LAVA_QUEST_END = "lavaquest.notif2";

    const long FINISH_COUNTDOWN = 3600;

    public override IReadOnlyList<string> NotificationKeys { get; } =
    [NOTIFICATION_LAVA_QUEST_START, NOTIFICATION_LAVA_QUEST_END];

    protected override (long From, long Till)? Plan(LavaQuestModel model, string key, NotificationData data)
    {
        if (model.IsExpired)
            return null;
        var record = model.Record;
        if (key == NOTIFICATION_LAVA_QUEST_END)
        {
            var left = model.Campaign.Countdown;
            return record is { Introduced: true, Started: true } && left > FINISH_COUNTDOWN
                ? (Now + data.Delay, Now + data.Delay + left)
                : null;
        }
        var plan = OnceAfterStart(model, data, record.StartNotificationTime);
        record.StartNotificationTime = plan?.From ?? record.StartNotificationTime;
        return plan;
    }
}

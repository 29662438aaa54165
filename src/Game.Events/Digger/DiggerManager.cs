using Game.Economy.Offers;
using Game.Items;
using Game.Meta.LiveOps;

namespace Game.Events.Digger;

sealed class DiggerManager : FeatureManager<DiggerModel>
{
    public static readonly Item Digs = GameItems.Create("6d2b91f04a7e4c35b8e1a3c7d95f2e48", "Digs", DiggerArt.Pick);

    public override int Priority => 30;

    protected override IEnumerable<Item> Items => [Digs];

    [Inject]
    void AddOfferHero(AssetRegistry assets) => assets.AddHero("offer.digger", DiggerArt.Toolkit);
}

sealed class DiggerEvent(string type, DiggerModel digger) : Event(type)
{
    public const string INSTANCED = "DiggerEvent.INSTANCED";

    /// <summary>The start has been requested. The status is still unknown until the welcome has closed.</summary>
    public const string ACTIVATED = "DiggerEvent.ACTIVATED";
    public const string COMPLETED = "DiggerEvent.COMPLETED";
    public const string CONCLUDED = "DiggerEvent.CONCLUDED";
    public const string DESTROYED = "DiggerEvent.DESTROYED";

    /// <summary>Makes an open main window show the record again.</summary>
    public const string REFRESH = "DiggerEvent.REFRESH";

    /// <summary>The main window has opened and, the first time, the rules above it have closed.</summary>
    public const string OPENED = "DiggerEvent.OPENED";

    public DiggerModel Digger => digger;
}

[ActionPriority]
static class DiggerActionPriorities
{
    public const string DiggerStart = "DiggerStart";
    public const string DiggerDisplay = "DiggerDisplay";
    public const string DiggerResult = "DiggerResult";
}

[OfferContext]
static class DiggerOfferContext
{
    public const string DiggerNotEnoughResource = "DiggerNotEnoughResource";
}

[JsonPolymorph]
sealed class RequirementDiggerAnyActive : RequirementAnyActive<DiggerModel>;

sealed class DiggerNotificationProducer : FeatureNotifications<DiggerModel>
{
    public const string NOTIFICATION_DIGGER_PROGRESS = "digger.notif1";

    public override IReadOnlyList<string> NotificationKeys { get; } = [NOTIFICATION_DIGGER_PROGRESS];

    protected override (long From, long Till)? Plan(DiggerModel model, string key, NotificationData data) =>
        model is { IsStarted: true, IsExpired: false } ? AtMiddle(model, model.Campaign.Countdown) : null;
}

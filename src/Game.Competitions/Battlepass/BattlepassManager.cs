using Game.Adverts;
using Game.Economy.Adverts;
using Game.Economy.Offers;
using Game.Items;
using Game.Meta.LiveOps;
using Game.Ports;

namespace Game.Competitions.Battlepass;

public sealed class BattlepassManager : FeatureManager<BattlepassModel>
{
    public override int Priority => 20;

    protected override IEnumerable<Item> Items =>
        [
            GameItems.Create("a7e3c90b15d64f2e8b47d0c6f1923e58", "Pass star", BattlepassArt.Star),
            GameItems.Create("3d8f61b2c04a4e97a5c1e7b94f20d6a3", "Basic pass", BattlepassArt.Ticket(isGold: false)),
            GameItems.Create("e92b5c7d8a1f40c3b6d4297f0a5e1c84", "Gold pass", BattlepassArt.Ticket(isGold: true)),
        ];
}

/// <summary>Tells the rest of the game about the global pass.</summary>
public sealed class BattlepassGlobalManager(BattlepassManager passes) : IBattlepassGlobalManager
{
    /// <summary>The newest global pass that has not concluded, or <c>null</c>.</summary>
    public BattlepassGlobalModel? Model =>
        passes.Models.OfType<BattlepassGlobalModel>().LastOrDefault(model => !model.IsConcluded);

    public bool IsPartlyActivated => Model?.IsPartlyActivated == true;
    public bool IsFullActivated => Model?.IsFullActivated == true;
}

static class BattlepassInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<BattlepassGlobalManager>();
        project.Get<AssetRegistry>().AddHero("offer.pass", BattlepassArt.DrawOfferHero);
    }
}

[JsonPolymorph]
sealed class BattlepassPlacementConfig : AdvertPlacementConfig
{
    public override Type PlacementType => typeof(BattlepassPlacement);
    public override AdvertType AdvertType => AdvertType.Rewarded;
}

sealed class BattlepassPlacement(string segment, BattlepassPlacementConfig config)
    : AdvertPlacementRewarded<BattlepassPlacementConfig>(segment, config);

sealed class BattlepassNotificationProducer : FeatureNotifications<BattlepassGlobalModel>
{
    const string Start = "battlepass_start";

    public override IReadOnlyList<string> NotificationKeys => [Start, "battlepass_progress", "battlepass_crown"];

    public override IReadOnlyList<Notification> ProduceNotification(string debugKey) => Planned(debugKey);

    protected override (long From, long Till)? Plan(BattlepassGlobalModel model, string key, NotificationData data)
    {
        if (!model.IsActive)
            return null;
        if (key != Start)
            return BeforeEnd(model, data.Delay, data.Range);
        var schedule = OnceAfterStart(model, data, model.Data.StartNotificationTime);
        if (schedule is var (from, _))
            model.Data.StartNotificationTime = from;
        return schedule;
    }
}

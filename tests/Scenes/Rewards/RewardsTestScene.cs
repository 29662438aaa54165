/*
 * Puts a panel of buttons over the running level to hand out, time and spend items, and to show
 * the chests, reward pages and flights that follow. Build makes the panel at once, but Connect
 * injects it only when IsReady holds. Chest, Coins and Timed go through Grant to the
 * RewardManager, while Spend goes straight to the ItemManager. Play clicks through them in a fixed
 * order, waiting a set number of steps before each picture.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Items;

namespace Scenes.Rewards;

public sealed class RewardsTestScene : TestScene
{
    const string Source = "scene";

    /// <summary>
    /// Set by Build; IsReady and the button handlers can't be used before that.
    /// </summary>
    DependencyContainer _services = null!;

    public override string About =>
        "rewards over the first level: chests, pages, timed items, and flights to the counters";

    /// <summary>Installs the whole game, with the demo states that its start-up check requires.</summary>
    public override void Install(DependencyContainer services) => new StatesTestScene().Install(services);

    public override void Build(DependencyContainer services)
    {
        _services = services;
        var gift = new WidgetRewardGiftView();
        gift.Initialize(
            Reward.Of(Coins(500), new ConsumablePack(GameItems.Wand, 2), Unlimited(GameItems.Lives, 3600)),
            false
        );
        var panel = new Column
        {
            new Row { gift, new TemporaryItemsWidget(GameItems.Wand, GameItems.MoreBelt, GameItems.Storage) },
            new Row
            {
                Demo("Chest", Chest),
                Demo("Coins", () => Grant([], Reward.Of(Coins(50)))),
                Demo("Timed", Timed),
                Demo("Spend", Spend),
            },
        };
        panel.Place = Place.At(0.5f, 0, y: 270);
        panel.Sorting = UISortingLayer.HUDForeground;
        // The panel is built before the level loads and has to outlast the change of scene.
        panel.Object.SurvivesSceneChange = true;
        services.Get<Canvas>().Add(panel);
        Connect(panel).Forget();
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        // This is the Timed that takes a host and returns a function, not the parameterless one
        // below, which grants items.
        var shootAfter = Timed(host, shoot);
        host.Until(() => IsReady);
        host.Step(60);
        host.Click("Spend");
        shootAfter(60, "-hud");
        host.Click("Chest");
        shootAfter(45, "-chest");
        shootAfter(42, "-open");
        shootAfter(70, "-first");
        // Chest grants two rewards, shown one after the other: this click moves on to the second,
        // and the next one closes it and starts the flights.
        host.Click(RewardScreenModel.DefaultFooter);
        shootAfter(60, "-second");
        host.Click(RewardScreenModel.DefaultFooter);
        shootAfter(42, "-flying");
        shootAfter(22, "-landing");
        shootAfter(120, "-landed");
        host.Click("Timed");
        shootAfter(70, "-timed");
        host.Press(Key.Escape);
        host.Step(120);
        host.Click(host.Find<TemporaryItemsWidget>());
        shootAfter(40, "-tooltip");
        host.Canvas.Theme = Theme.Dark;
        // Arabic runs from right to left, so the last pictures also show the gift and a single
        // flight under such a language.
        host.Get<ILocalizationManager>().SetNewLocale(Locale.AR);
        host.Step(10);
        host.Click(host.Find<WidgetRewardGiftView>());
        shootAfter(40, "-gift");
        host.Step(240);
        host.Click("Coins");
        shootAfter(70, "-single");
    }

    /// <summary>
    /// Needs the level's state and the end of the switch to it. Play and Connect wait for the same
    /// condition.
    /// </summary>
    bool IsReady =>
        _services.Get<IGameStateHolder>().CurrState == typeof(CoreState)
        && !_services.Get<IGameStateManager>().IsSwitching;

    static ConsumablePack Coins(int amount) => new(GameItems.Coins, amount);

    static UnlimitedPack Unlimited(Item item, int seconds) => new(item, seconds);

    static Button Demo(string title, Action clicked) =>
        new(TextKey.Literal(title), clicked, Theme.Brand) { Text = TextKind.Value };

    /// <summary>Injects the panel once the profile is loaded.</summary>
    async Task Connect(Element panel)
    {
        await _services.Get<Loop>().Until(() => IsReady);
        _services.InjectTree(panel.Object);
    }

    void Chest()
    {
        var boosters = Reward.Of(
            new ConsumablePack(GameItems.Wand, 2),
            new ConsumablePack(GameItems.MoreBelt, 1),
            new ConsumablePack(GameItems.Storage, 3),
            Coins(250)
        );
        boosters.Settings = new() { Group = "boosters" };
        // The second reward mixes a consumable, a timed item and a large sum of coins marked as
        // special, so one page shows three kinds of entry.
        var treasure = Reward
            .Of(new ConsumablePack(GameItems.Lives, 1), Unlimited(GameItems.Wand, 900))
            .Add(new RewardEntry(new(Coins(3000)), new() { Special = true }));
        // The upper bound of Next is exclusive: with three kinds it gives 0, 1 or 2. The cast
        // relies on the kinds being numbered from zero without gaps.
        var kind = (ChestKind)_services.Get<Random>().Next(Enum.GetValues<ChestKind>().Length);
        Grant([new RewardChestInjection(kind)], boosters, treasure);
    }

    /// <summary>
    /// The lengths are in seconds and far apart: 20 and 30 run out while one watches, 7200 lasts
    /// two hours.
    /// </summary>
    void Timed() =>
        Grant(
            [],
            Reward.Of(
                Unlimited(GameItems.Lives, 20),
                Unlimited(GameItems.MoreBelt, 7200),
                Unlimited(GameItems.Storage, 30)
            )
        );

    /// <summary>
    /// Negative amounts take items away, here 100 coins and two lives, and no reward screen opens.
    /// </summary>
    void Spend() =>
        _services
            .Get<ItemManager>()
            .Apply(new(TransactionType.Game, [Coins(-100), new ConsumablePack(GameItems.Lives, -2)], Source));

    /// <summary>
    /// The screen is made from the same model that is stored, so what is shown matches what is
    /// granted. Empty icons leave out the chest.
    /// </summary>
    void Grant(UIModuleInjection[] icons, params Reward[] rewards)
    {
        var model = new RewardModel(rewards, Source);
        _services.Get<RewardManager>().StoreAndApply(model, RewardScreenModel.For(model, icons));
    }
}

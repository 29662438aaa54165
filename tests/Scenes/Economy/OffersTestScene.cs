/*
 * Runs the home screen with five offer campaigns active together and pictures them in one session.
 * Install puts the campaigns into a test calendar before the game starts, and Play then drives the
 * host through widgets, offer windows, the bank and a lose window. Each step works on the state
 * the one before it left behind, such as granted packs, picked cells and the theme, so moving a
 * step changes the later pictures.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Bank;
using Game.Core.UI;
using Game.Economy.Offers;
using Game.Home;
using Game.Items;
using Game.Vip;

namespace Scenes;

public sealed class OffersTestScene : TestScene
{
    const int Level = 73;

    static readonly string[] Campaigns =
    [
        "MultiSlotOffer",
        "GoldProgressOffer",
        "CoinsOffer",
        "TricksOffer",
        "BuilderOffer",
    ];

    public override string About => "every offer at once: widgets, windows, the shop's entry and a teaser";

    public override void Install(DependencyContainer services)
    {
        HomeStart.Install(services, Level);
        // The calendar is given a moment one minute before the loop's present, so rows with
        // "Start": 0 have already begun when the scene looks for them.
        var calendar = new TestCalendar(services.Get<Loop>().Clock.UtcNow.AddMinutes(-1));
        calendar.SetRows(Campaigns.Select(type => $$"""{"Type": "{{type}}", "Start": 0, "Every": 28, "Days": 3}"""));
        calendar.Install(services);
        services.Closing += _ => calendar.Dispose();
    }

    public override void Build(DependencyContainer services) { }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var (offers, windows) = (host.Get<OfferManager>(), host.Get<WindowManager>());
        host.Until(() => host.Get<IGameStateHolder>().CurrState == typeof(MetaState), 1200);
        host.Step(120);

        // Without a running queue, nothing opens but what the scene asks for.
        var queue = host.Get<IActionQueueExecutor>();
        queue.Terminate();
        queue.Prepare();
        queue.Execute();
        // The start trigger is raised by hand on each controller, between two restarts of the
        // queue, so that what it leaves there does not run on into the pictures. Context offers
        // are left out.
        foreach (var controller in offers.Controllers.Where(controller => controller is not ContextOfferController))
            controller.Produce(nameof(ApplicationStartedTrigger));
        queue.Terminate();
        queue.Prepare();
        queue.Execute();
        var items = host.Get<ItemManager>();
        Grant(new ConsumablePack(OfferKindsArt.PiggyCoin, 280));
        Grant(new ConsumablePack(OfferKindsArt.GoldStep, 6));
        Shoot("");
        host.Click(host.Find<Button>(button => button.Object.Parent?.Get<Game.Meta.Home.WidgetColumn>() != null));
        Shoot("-more");

        // Iterates over a copy, because the offers may change while their windows open and close.
        foreach (var offer in offers.Models.ToList())
            ShootWindow(offer.Type, offer.Display("scene"));

        // This window stays open while three cells are clicked, and is pictured only afterwards.
        var builder = offers.GetModel<BuilderOfferModel>()!.Display("scene");
        host.Step(60);
        foreach (var cell in host.FindAll<BuilderOfferCellView>().Take(3))
            host.Click(cell);
        ShootWindow("picks", builder);

        Grant(new UnlimitedPack(VipItems.Premium, TimeMachine.DAY_IN_S));
        host.Step(60);
        host.Click(host.Find<VipRechargeableWidget>());
        Shoot("-status");

        host.Canvas.Theme = Theme.Dark;
        var bank = host.Get<IBankManager>();
        bank.Show("scene", BankReason.NotEnoughResource, BankOption.ShowClose);
        Shoot("-safety-net");
        host.Press(Key.Escape);
        Shoot("-shop");
        bank.Hide();
        host.Step(30);

        // The teasers come straight from their provider and go into a hand-made lose window, so no
        // level has to be lost.
        var teasers = host.Get<LoseScreenTeaserProvider>().GetInjections(LoseRoots.Modules);
        ShootWindow(
            "teaser",
            windows.Show(new LoseWindowModel(Level, new(GameItems.Coins, 100), default, default, [.. teasers]))
        );

        void Grant(IPack pack) => items.Apply(new(TransactionType.Game, pack, "scene"));

        // Takes a window that is already open and hides it after the picture. The cast needs the
        // lifecycle that Display returned to be a WindowModel.
        void ShootWindow(string name, IUILifecycle? window)
        {
            Shoot($"-{name}");
            windows.Hide((WindowModel)window!);
            host.Step(30);
        }

        void Shoot(string name)
        {
            host.Step(90);
            shoot(name);
            host.Step(2);
        }
    }
}

/*
 * Brings up the offers on the home screen and pictures their widgets, their windows, the shop and
 * a lose window with teasers. Install starts the game at home with a calendar that has the
 * campaign already running, and Build adds nothing, since the game supplies the screen. Play then
 * stops the game's own queue and opens each window itself, hiding one before the next.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Bank;
using Game.Core.UI;
using Game.Economy.Offers;
using Game.Home;
using Game.Items;
using Game.Testing;

namespace Scenes;

public sealed class OffersTestScene : TestScene
{
    const int Level = 73;

    static readonly string[] Campaigns = ["MultiSlotOffer"];

    public override string About => "every offer at once: widgets, windows, the shop's entry and a teaser";

    public override void Install(Container services)
    {
        HomeStart.Install(services, Level);
        // Starts a minute before the clock's present time, so a campaign with Start 0 is already
        // under way when the game loads.
        var calendar = new TestCalendar(services.Get<Loop>().Clock.UtcNow.AddMinutes(-1));
        calendar.SetRows(Campaigns.Select(type => $$"""{"Type": "{{type}}", "Start": 0, "Every": 28, "Days": 3}"""));
        calendar.Install(services);
        services.Bind(calendar);
    }

    public override void Build(Container services) { }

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
        // Produces offers as the application's start would, leaving out those tied to a context.
        foreach (var controller in offers.Controllers.Where(controller => controller is not ContextOfferController))
            controller.Produce(nameof(ApplicationStartedTrigger));
        queue.Terminate();
        queue.Prepare();
        queue.Execute();
        Shoot("");

        // Walks a copy, so that showing an offer may change the collection during the loop.
        foreach (var offer in offers.Models.ToList())
            ShootWindow(offer.Type, offer.Display("scene"));

        host.Canvas.Theme = Theme.Dark;
        var bank = host.Get<IBankManager>();
        bank.Show("scene", BankReason.NotEnoughResource, BankOption.ShowClose);
        Shoot("-safety-net");
        host.Press(Key.Escape);
        Shoot("-shop");
        bank.Hide();
        host.Step(30);

        // The teasers are asked for directly and put into a lose window, so no level has to be
        // lost.
        var teasers = host.Get<LoseScreenTeaserProvider>().GetInjections(LoseRoots.Modules);
        ShootWindow(
            "teaser",
            windows.Show(new LoseWindowModel(Level, new(GameItems.Coins, 100), default, default, [.. teasers]))
        );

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
            // Restores the size after each picture, so the next one is laid out the same whatever
            // size shoot left behind.
            host.Resize(1080, 1920);
            host.Step(2);
        }
    }
}

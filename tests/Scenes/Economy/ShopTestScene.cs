/*
 * Shows the shop from its first screen through a delayed demo purchase to the choice of payment
 * and the web variant. Install starts the normal game and adds Customer, which sets the level when
 * the profile loads and opens the shop once the application has started. Play only waits for that
 * window, then works through the shop in order.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Bank;
using Game.Economy.Bank;
using Game.Economy.Purchasing;
using Game.Economy.WebStore;
using Game.Progression;

namespace Scenes;

public sealed class ShopTestScene : TestScene
{
    public override string About => "the shop, the demo store's dialog and the choice of how to pay";

    public override void Install(DependencyContainer services)
    {
        new StatesTestScene().Install(services);
        // Nothing asks for Customer, so it is bound eagerly to exist when its events arrive.
        services.Bind<Customer>().Eager();
    }

    public override void Build(DependencyContainer services) { }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var windows = host.Get<WindowManager>();
        host.Until(() => windows.IsShowCompleted(nameof(BankWindow)), 1200);
        Shoot("");
        var scroll = host.Find<BankFrame>().Scroll;
        scroll.Offset = scroll.MaxOffset;
        Shoot("-boosters");

        // The outcome has to be set before Purchase, which leads to the store's dialog.
        host.Get<DemoStore>().Outcome = DemoOutcome.Delay;
        host.Find<BankItemView>(view => view.Model.ID == "bundle_chest").Purchase();
        Shoot("-demo");
        host.Click("purchase.demo.take");
        host.Step(31 * 60);
        Shoot("-waiting");
        host.Press(Key.Escape);
        host.Step(30);

        // Names under the reserved invalid domain never resolve, so no real store can answer.
        host.Get<ServerConfig>().SetAddress(Server.Aghanim, "https://store.invalid");
        var choice = windows.Show(new PaymentVariantsWindowModel(host.Get<PurchasingSettings>().Config.Products[2]));
        Shoot("-choice");
        choice.Destroy();

        // The type goes into both the profile and the manager. The shop is then closed and shown
        // again, so the next picture has a shop opened under the new type.
        host.Get<IProfileManager>().Get<PaymentLinksProfile>().PaymentType = PaymentType.Aghanim;
        host.Get<PaymentLinksManager>().SetPaymentType(PaymentType.Aghanim, notify: true);
        host.Press(Key.Escape);
        host.Step(30);
        host.Canvas.Theme = Theme.Dark;
        host.Get<IBankManager>().Show("scene", BankReason.NotEnoughResource, BankOption.ShowClose);
        Shoot("-web");

        void Shoot(string name)
        {
            host.Step(90);
            shoot(name);
            host.Step(2);
        }
    }

    /// <summary>Starts the game at home with the shop unlocked, and opens it.</summary>
    sealed class Customer(IProfileManager profiles, EventDispatcher dispatcher, Loop loop)
    {
        [EventHandler(ProfileEventSignal.LOADED, priority: int.MaxValue)]
        void OnLoaded()
        {
            var progression = profiles.Get<ProgressionProfile>();
            progression.LevelActiveID = progression.LevelGlobalID = 8;
        }

        [EventHandler(ApplicationEventSignal.STARTED)]
        void OnStarted() => OpenShop().Forget();

        /// <summary>
        /// Waits briefly so that the other handlers of STARTED can finish before the shop is
        /// requested.
        /// </summary>
        async Task OpenShop()
        {
            await loop.Delay(1);
            dispatcher.Dispatch(new BankEvent(BankEvent.SHOW, "scene", BankReason.User));
        }
    }
}

using Engine.Graphics;
using Engine.Testing;
using Game.Economy.Offers;
using Game.Economy.Purchasing;
using Game.Items;
using Game.Services.Kestrane;
using Xunit;

namespace Game.Economy.Tests.Offers;

/// <summary>The whole game with chosen offers and a calendar of the test's own.</summary>
public abstract class OfferTest : IDisposable
{
    string[] _names = [];

    protected OfferTest()
    {
        Game = new(project =>
        {
            Calendar!.Install(project);
            project.Get<OfferCatalog>().Names = _names;
            Install(project);
        });
        Calendar = new(Game.Device.Clock.UtcNow.AddMinutes(-1));
    }

    protected Installation Game { get; }
    protected TestCalendar Calendar { get; }
    protected Player Player => Game.Player;
    protected HeadlessHost Host => Game.Host;
    protected OfferManager Offers => Host.Get<OfferManager>();
    protected OfferModel Offer => Offers.Models.First();
    protected IReadOnlyList<OfferRecord> Records => Offers.Profile.Offers;
    protected IReadOnlyList<RewardRecord> Pending => Host.Get<IProfileManager>().Get<RewardProfile>().Records;
    protected bool IsAnyWindowShown => Host.Get<WindowManager>().IsAnyShown;

    public virtual void Dispose()
    {
        using (Calendar)
            Game.Dispose();
    }

    protected virtual void Install(DependencyContainer project) { }

    /// <summary>Starts the game with offers of the catalogue, and goes home.</summary>
    protected void Start(int level, params string[] offers)
    {
        _names = offers;
        Game.Start();
        Host.Step(60);
        Player.SkipTo(level);
        Player.GoHome();
        Host.Step(5);
    }

    /// <summary>Starts the game with a campaign that runs for three days from now.</summary>
    protected void StartCampaign(string type)
    {
        Calendar.SetRows($$"""{"Type": "{{type}}", "Start": 0, "Every": 28, "Days": 3}""");
        Start(51);
    }

    protected void Restart(params string[] errors)
    {
        Game.Start(errors);
        Host.Step(90);
    }

    /// <summary>Moves the clock, and lets the one-second watches notice it.</summary>
    protected void Jump(TimeSpan time)
    {
        Game.Wait(time);
        Host.Step(150);
    }

    protected void SetParameters(string json)
    {
        Calendar.SetParameters(json);
        Host.Get<KestraneManager>().ForcePush();
        Host.Step(30);
    }

    /// <summary>Opens a window behind which rewards have to wait, until <see cref="CollectBehindAlert"/>.</summary>
    protected void ShowAlert()
    {
        Host.Get<WindowManager>().Show(new AlertWindowModel("purchase.failure.title", "purchase.failure.text"));
        Host.Step(60);
    }

    /// <summary>Closes the alert and collects the rewards, which must appear only now and one after another.</summary>
    protected void CollectBehindAlert(int rewards)
    {
        Assert.Empty(Host.FindAll<RewardScreen>());
        Player.DismissAlert();
        for (var i = 0; i < rewards; i++)
        {
            Await<RewardScreen>();
            Host.Step(60);
            Assert.Single(Host.FindAll<RewardScreen>());
            Player.Collect();
        }
    }

    protected T Await<T>()
        where T : Element
    {
        Player.WaitFor<T>();
        Host.Step(2);
        return Host.Find<T>();
    }

    /// <summary>Waits for a window and closes it with Escape.</summary>
    protected void Dismiss<T>()
        where T : Element
    {
        Await<T>();
        Host.Press(Key.Escape);
        Player.WaitForNo<T>();
        Host.Step(5);
    }

    protected void ClickWidget()
    {
        Host.Step(30);
        Host.Click(Host.Find<OfferWidget>());
    }

    /// <summary>Clicks the price of a product.</summary>
    protected void Buy(string productID)
    {
        var view = Host.Find<ListViewComponent>(view => (view as IOfferProductView)?.OfferProduct.ID == productID);
        Host.Click(Host.Find<Button>(button => button.Object.FindInParents<ListViewComponent>() == view));
    }

    protected void Pay() => Player.Answer("Take it free");

    /// <summary>Pays an order that the store delays, and leaves the waiting screen and its alert.</summary>
    protected void PayAndStopWaiting()
    {
        Player.DelayOrders();
        Pay();
        Host.Step(31 * 60);
        Host.Press(Key.Escape);
        Player.DismissAlert();
    }

    /// <summary>Wins the next level, checks an item on the win screen, and returns home.</summary>
    protected void WinLevel(ItemReference item, int amount)
    {
        Player.EnterLevel();
        Player.Level.ChangeLockedState(Kernel.Level.LockedValue.Win, withNotifier: true);
        Player.WaitFor<Core.UI.WinScreen>();
        Host.Until(() =>
            Host.FindAll<Core.UI.WinScreenRewardItemView>()
                .Exists(view =>
                    view.Model.Pack is ConsumablePack pack && pack.Reference == item && pack.Amount == amount
                )
        );
        Player.PassWinScreens();
        Player.WaitForLevel();
        Player.GoHome();
        Host.Step(60);
    }

    protected void Grant(ItemReference item, int amount) =>
        Host.Get<ItemManager>().Apply(new(TransactionType.Game, new ConsumablePack(item, amount), "test"));

    protected void SetCoins(int amount) => Player.SetCount(GameItems.Coins, amount);

    /// <summary>Pays in the demo store, then restarts the game as if it had been killed after each single write.</summary>
    /// <param name="check">Receives whether the order had been placed. Exactly such orders must be paid.</param>
    protected void PayAndKillAfterEveryWrite(Action<bool> check)
    {
        Player.WaitFor<DemoStoreWindow>();
        KillAfterEveryWrite(Pay, check);
    }

    /// <summary>Waits for a delayed order, then checks a restart from each single write since.</summary>
    protected void DeliverAndKillAfterEveryWrite(Action check) =>
        KillAfterEveryWrite(
            () => { },
            isPaid =>
            {
                Assert.True(isPaid);
                check();
            }
        );

    void KillAfterEveryWrite(Action pay, Action<bool> check)
    {
        var before = Player.Payments.Paylogs.Count;
        var states = Game.RecordWrites(() =>
        {
            pay();
            Host.Until(() => Player.Payments.Paylogs.Count > before, 1200);
            Host.Step(5);
        });
        Assert.True(states.Count >= 3);
        foreach (var files in states)
        {
            Game.Files = files;
            Restart();
            check(Player.Payments.Paylogs.Count > before);
        }
        Assert.Equal(before + 1, Player.Payments.Paylogs.Count);
    }
}

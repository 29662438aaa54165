using Engine.Graphics;
using Game.Economy.Bank;
using Game.Economy.Purchasing;
using Game.Items;

namespace Game.Economy.Tests;

/// <summary>The steps of shopping, done with the mouse.</summary>
static class Shopper
{
    public const string SmallPack = "game.loopline.coins_1";

    extension(Player player)
    {
        public int Coins => player.Host.Get<ItemManager>().CountOf(GameItems.Coins);
        public PaymentProfile Payments => player.Host.Get<IProfileManager>().Get<PaymentProfile>();
        public InventoryManager Inventory => player.Host.Get<InventoryManager>();

        /// <summary>The coins that the player has, and those that wait as pending rewards.</summary>
        public int Worth =>
            player.Coins
            + player
                .Host.Get<IProfileManager>()
                .Get<RewardProfile>()
                .Records.SelectMany(record => record.Reward.Packs.OfType<ConsumablePack>())
                .Where(pack => pack.Reference == GameItems.Coins)
                .Sum(pack => pack.Amount);

        public void OpenShop()
        {
            player.Host.Click(player.Host.Find<BankSwitchButton>());
            player.WaitFor<BankWindow>();
        }

        public void WaitFor<TWindow>()
        {
            var name = typeof(TWindow).Name;
            player.Host.Until(
                () => player.Host.Get<WindowManager>().IsShowCompleted(name),
                condition: $"{name} has opened"
            );
        }

        public void WaitForNo<TWindow>()
        {
            var name = typeof(TWindow).Name;
            player.Host.Until(
                () => !player.Host.Get<WindowManager>().IsShowInitiated(name),
                condition: $"{name} has closed"
            );
        }

        public BankItemView Entry(string id) => player.Host.Find<BankItemView>(view => view.Model.ID == id);

        public void Buy(string id)
        {
            var entry = player.Entry(id);
            player.Host.Until(entry.Object.FindInParents<ScrollArea>()!.ScrollToCenter(entry));
            player.Host.Step(2);
            player.Host.Click(player.Host.Find<Button>(button => button.Object.FindInParents<BankItemView>() == entry));
        }

        public void Answer(string button)
        {
            player.WaitFor<DemoStoreWindow>();
            player.Host.Click(button);
        }

        /// <param name="frames">The pause afterwards. By default, the shop takes clicks again.</param>
        public void Collect(string button = "Collect", int frames = 50)
        {
            player.WaitFor<RewardScreen>();
            player.Host.Step(90);
            player.Host.Click(button);
            player.Host.Step(frames);
        }

        /// <summary>Returns everything that the player can read in an element.</summary>
        public string Read<T>()
            where T : Element
        {
            var labels = new List<Label>();
            player.Host.Find<T>().Object.Collect(labels);
            return string.Join('\n', labels.Select(label => label.Words));
        }

        public void DismissAlert()
        {
            player.WaitFor<AlertWindow>();
            player.Host.Click("OK");
            player.WaitForNo<AlertWindow>();
        }

        public Product Product(string id = SmallPack) => player.Host.Get<PurchasingSettings>().Config.Get(id)!;

        public T Finish<T>(Task<T> flow)
        {
            player.Host.Until(flow);
            return flow.Result;
        }

        /// <summary>Starts a purchase as a feature would.</summary>
        public Task<PurchaseResult> Order(
            string source = "bank",
            string id = SmallPack,
            Action<Purchase>? onPaid = null
        ) => player.Host.Get<PurchaseProxy>().Purchase(source, player.Product(id), new(), onPaid: onPaid);
    }

    /// <summary>Starts the game on the home screen, with the shop unlocked.</summary>
    public static Player StartAtHome(this Installation game)
    {
        var player = game.Start();
        player.SkipTo(3);
        player.GoHome();
        player.Host.Step(30);
        return player;
    }
}

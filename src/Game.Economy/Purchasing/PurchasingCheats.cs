using System.Globalization;

namespace Game.Economy.Purchasing;

sealed class PurchasingCheats(
    PurchaseManager manager,
    DemoStore demoStore,
    IProfileManager profiles,
    ISettings settings
) : ICheatProvider
{
    readonly CheatItem.Container _payments = new(),
        _statistics = new();
    Period _period = Period.D7;
    string? _productID;

    public int Priority => 5;

    public IEnumerable<CheatList> Cheats
    {
        get
        {
            var ids = manager.ProductConfig.Products.Select(product => product.ID).ToList();
            _productID = ids.Contains(_productID!) ? _productID : ids.FirstOrDefault();
            Refresh();
            var isFake = settings.GetInt(PurchaseManager.FAKE_KEY) == 1;
            yield return new(
                "Purchasing",
                Priority,
                new CheatItem.GroupV(new CheatItem.Checkbox("Use Fake Store", isFake, UseFakeStore)).SetTitle(
                    "Restart App after switching toggle!"
                ),
                new CheatItem.Dropdown(ids, _productID ?? "", id => _productID = id),
                new CheatItem.Button("Make Test Purchase", MakeTestPurchase),
                new CheatItem.Button("Make History Purchase", () => WithProduct(AddToHistory)),
                new CheatItem.Button("Make Inventory Purchase", () =>
                    WithProduct(product => manager.TestInventoryPurchase(product.ID))
                ),
                new CheatItem.Button("Erase Purchase History", EraseHistory),
                new CheatItem.GroupV(_payments).SetTitle("Segment Switch D28"),
                new CheatItem.GroupV(Choice("Payment Period", _period, SetPeriod), _statistics).SetTitle(
                    "Purchase Statistics"
                ),
                Choice("Demo store orders", demoStore.Outcome, outcome => demoStore.Outcome = outcome)
            );
        }
    }

    PaymentProfile Profile => profiles.Get<PaymentProfile>();

    static CheatItem Choice<T>(string title, T value, Action<T> set)
        where T : struct, Enum => new CheatItem.Dropdown(Enum.GetNames<T>(), value.ToString(), name =>
        {
            set(Enum.Parse<T>(name));
            return name;
        }).SetTitle(title);

    static float ParseAmount(string text) =>
        (
            float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)
            || float.TryParse(text, NumberStyles.Float, CultureInfo.CurrentCulture, out value)
        ) && float.IsFinite(value)
            ? Math.Max(0, value)
            : 0;

    static string Format(float amount) => amount.ToString("F2", CultureInfo.InvariantCulture);

    bool UseFakeStore(bool isOn)
    {
        settings.Set(PurchaseManager.FAKE_KEY, isOn ? 1 : 0);
        settings.Save();
        return isOn;
    }

    CheatAction MakeTestPurchase()
    {
        manager.TestPurchase().Forget();
        return CheatAction.Hide;
    }

    CheatAction WithProduct(Action<Product> use)
    {
        if (manager.ProductConfig.Get(_productID) is not { } product)
        {
            Log.Error("Choose Product from Dropdown!");
            return CheatAction.None;
        }
        use(product);
        Refresh();
        return CheatAction.Hide;
    }

    void AddToHistory(Product product) =>
        Profile.AddProduct(product, TimeMachine.NowUnixMilliseconds(), PaymentStoreId.AppStore);

    CheatAction EraseHistory()
    {
        Profile.Clear();
        Refresh();
        return CheatAction.None;
    }

    void SetPeriod(Period period)
    {
        _period = period;
        Refresh();
    }

    CheatItem AmountInput(string title, float amount, Func<float, float> set) =>
        new CheatItem.Input(Format(amount), text =>
        {
            var result = set(ParseAmount(text));
            profiles.Save();
            Refresh();
            return (CheatAction.None, Format(result));
        }).SetTitle(title);

    void Refresh()
    {
        _payments.Update([
            AmountInput("TotalPayment", Profile.GetPaymentSUM(Period.D28), sum =>
                Profile.CheatSetPaymentSum(Period.D28, sum).Sum
            ),
            AmountInput("MaxPayment", Profile.GetPaymentMAX(Period.D28), max =>
                Profile.CheatSetPaymentMax(Period.D28, max).Max
            ),
        ]);
        _statistics.Update([
            new CheatItem.Text(Format(Profile.GetPaymentSUM(_period))).SetTitle("Payment Sum"),
            new CheatItem.Text($"{Profile.GetPaymentCNT(_period):D}").SetTitle("Payment Cnt"),
            new CheatItem.Text(Format(Profile.GetPaymentAVG(_period))).SetTitle("Payment Avg"),
            new CheatItem.Text(Format(Profile.GetPaymentMAX(_period))).SetTitle("Payment Max"),
        ]);
    }
}

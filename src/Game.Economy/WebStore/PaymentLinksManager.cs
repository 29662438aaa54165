namespace Game.Economy.WebStore;

/// <summary>Remembers how the player pays, and asks now and then until they have tried the web store.</summary>
[Setup(Grant = [SetupID.Billing], Dependency = [SetupID.Profile])]
public sealed class PaymentLinksManager(
    IProfileManager profiles,
    PurchasingSettings settings,
    AghanimStoreController webStore,
    EventDispatcher dispatcher,
    WindowManager windows
) : ISetupable
{
    const int BonusPercent = 10;

    /// <summary>Whether the player can switch between the stores. A first purchase activates this.</summary>
    public bool IsActive => webStore.IsAvailable && Profile.PaymentType != PaymentType.None;

    /// <summary>The current choice. It is saved with the next successful purchase.</summary>
    public PaymentType PaymentType { get; private set; }

    PaymentLinksProfile Profile => profiles.Get<PaymentLinksProfile>();

    public Task<bool> Setup()
    {
        PaymentType = Profile.PaymentType;
        return Task.FromResult(true);
    }

    public BenefitType GetBenefitType() => webStore.GetBenefitType();

    /// <summary>Returns the advertised benefit in percent.</summary>
    public int GetBenefitValue() => webStore.HasPurchases ? BonusPercent : webStore.GetPriceDiscountPercent();

    public void SetPaymentType(PaymentType paymentType, bool notify)
    {
        PaymentType = paymentType;
        if (notify)
            Dispatch(PaymentLinksEvent.PAYMENT_TYPE_CHANGED);
    }

    /// <summary>Returns the way to pay for a product, asking the player if that is due.</summary>
    public async Task<PaymentType> TryShowPaymentVariants(Product product)
    {
        if (!webStore.IsAvailable)
            return PaymentType.Store;
        if (PaymentType == PaymentType.Aghanim && IsActive)
            return PaymentType;
        if (IsQuestionDue(product))
            await Ask(product);
        else
            PaymentType = PaymentType.Store;
        return PaymentType;
    }

    /// <summary>Starts the next cooldown of the question.</summary>
    public void SetNextShowTimestamp() =>
        Profile.VariantsWindowNextShowTimestamp = settings.GetVariantsWindowNextShowTimestamp(
            TimeMachine.NowUnixSeconds(),
            Profile.VariantsWindowShows
        );

    bool IsQuestionDue(Product product) =>
        !webStore.HasPurchases
        && (
            settings.CanIgnoreVariantsWindowCooldown(product, Profile.VariantsWindowShows)
            || TimeMachine.NowUnixSeconds() >= Profile.VariantsWindowNextShowTimestamp
        );

    async Task Ask(Product product)
    {
        var window = windows.Show(new PaymentVariantsWindowModel(product));
        Dispatch(PaymentLinksEvent.PAYMENT_LINKS_WINDOW_SHOW);
        await window.ShowCompletion;
        SetNextShowTimestamp();
        await window.HideInitiation;
        // Set before the window is gone, when the checkbox reads it.
        PaymentType = window.Result == PaymentType.None ? PaymentType.Store : window.Result;
        await window.HideCompletion;
    }

    void Dispatch(string type) => dispatcher.Dispatch(new PaymentLinksEvent(type, PaymentType, GetBenefitType()));

    [EventHandler(PurchaseEvent.SUCCESS)]
    void OnPurchaseSuccess(Purchase purchase)
    {
        if (!webStore.IsAvailable)
            return;
        var saved = Profile.PaymentType;
        if (PaymentType == PaymentType.None)
            PaymentType =
                saved != PaymentType.None ? saved
                : purchase.IsWebStore ? PaymentType.Aghanim
                : PaymentType.Store;

        // Saved first, so that the listeners of both events find the payment links active.
        Profile.PaymentType = PaymentType;
        if (saved == PaymentType.None)
            Dispatch(PaymentLinksEvent.PAYMENT_LINKS_ACTIVATED);
        if (saved != PaymentType)
            Dispatch(PaymentLinksEvent.PAYMENT_TYPE_CHANGED);
    }
}

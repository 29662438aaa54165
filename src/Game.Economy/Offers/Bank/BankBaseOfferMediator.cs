namespace Game.Economy.Offers;

/// <summary>The contexts for which an offer is shown in place of the shop.</summary>
[OfferContext]
static class BankOfferContext
{
    public const string BankNotEnoughResource = nameof(BankNotEnoughResource);
    public const string BankCoinsWidget = nameof(BankCoinsWidget);
}

/// <summary>Shows an offer in place of the shop. The caller's wait also covers a shop that opens after it.</summary>
sealed class BankBaseOfferMediator : BaseOfferMediator, IBankOfferMediator
{
    [Inject]
    readonly IBankManager _bank = null!;

    BankParams _bankParams;

    public bool TryProduceOffer(string context, BankParams bankParams, out IUILifecycle? uiLifecycle)
    {
        if (!TryProduceOffer(context, out uiLifecycle))
            return false;
        _bankParams = bankParams;
        return true;
    }

    protected override void OnHideCompletion(OfferWindowModel windowModel)
    {
        if (windowModel is { Result: OfferWindowResult.ClosedByUser, Offer.Config.Settings.ReopenBankOnClose: true })
            ShowBank(Lifecycle!).Forget();
        else
            CompleteLifecycle();
    }

    protected override void OnNotShown() => ShowBank(Lifecycle!).Forget();

    /// <summary>While the life cycle is live no offer is produced, so the request reaches the shop itself.</summary>
    async Task ShowBank(OfferMediatorUILifecycle followed)
    {
        try
        {
            if (_bank.Show(_bankParams.Source, _bankParams.Reason, _bankParams.Option) is not { } shop)
                return;
            await shop.ShowCompletion;
            followed.ShowInitiation.TrySet();
            followed.ShowCompletion.TrySet();
            await shop.HideCompletion;
            followed.HideInitiation.TrySet();
        }
        finally
        {
            if (Lifecycle == followed)
                CompleteLifecycle();
        }
    }

    [EventHandler(BankEvent.AVAILABILITY_CHANGED)]
    void OnAvailabilityChanged()
    {
        if (!_bank.IsAvailable)
            CompleteLifecycle();
    }
}

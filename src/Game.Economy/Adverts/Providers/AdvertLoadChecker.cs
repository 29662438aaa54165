using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>Stops loading the adverts that the player will not be shown, typically after buying their removal.</summary>
sealed class AdvertLoadChecker(RequirementChecker checker, AdvertRepository repository)
    : IAdvertLoadChecker,
        IEventListener
{
    [Inject]
    readonly IAdvertProvider _provider = null!;

    bool _intersDisabled,
        _bannerDisabled;

    public bool IsListenerActive => !IsListenerKilled;
    public bool IsListenerKilled => _intersDisabled && _bannerDisabled;

    public bool CheckLoad(AdvertType type) =>
        type switch
        {
            AdvertType.Interstitial => !_intersDisabled,
            AdvertType.Banner => !_bannerDisabled,
            _ => true,
        };

    // No configuration has been chosen yet when the profile loads.
    [Inject]
    void Subscribe() => repository.Updated += Check;

    [EventHandler(ProfileEventSignal.LOADED)]
    void Check()
    {
        if (IsListenerKilled)
            return;
        _intersDisabled = !checker.Check(repository.Config?.InterstitialRequirements);
        _bannerDisabled = !checker.Check(repository.Config?.BannerRequirements);
    }

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnNoAdsBuy()
    {
        Check();
        if (_bannerDisabled)
            _provider.DestroyBanner();
    }
}

using Engine.Graphics;
using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>Shows the game's own tips in place of a mediation service's adverts. They earn nothing.</summary>
sealed class TipMediationSdk(Canvas canvas, Random random) : IMediationSdk
{
    static readonly AdvertError Failure = new(-1, "The advert cannot be served");

    [Inject]
    readonly IGameStateManager _states = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    readonly HashSet<(AdvertType, string)> _loaded = [];
    TipCard? _card;
    TipBanner? _banner;
    Color _bannerColor = Color.White;
    int? _lastTip;

    public event Action? Initialized;
    public event Action<MediationEvent>? Raised;

    /// <summary>Whether loads fail. Adverts that are already loaded can still be shown.</summary>
    public bool FailsToLoad { get; set; }
    public bool FailsToShow { get; set; }

    public bool IsInitialized { get; private set; }
    public bool IsMuted { get; set; }
    public bool HasUserConsent { get; set; }
    public bool IsGdprRegion => false;
    public float AdaptiveBannerHeight => TipBanner.Height;
    public float ScreenDensity => 1;

    public void Initialize(MediationOptions options)
    {
        IsInitialized = true;
        Initialized?.Invoke();
    }

    public bool? GetPurposeConsent(int purpose) => null;

    public void ShowConsentFlow(Action<AdvertError?> completed) => completed(null);

    public void ShowDebugger() => Log.Info($"[Advert] Tips are loaded for: {string.Join(", ", _loaded)}");

    public void Load(AdvertType type, string unitID)
    {
        if (FailsToLoad)
        {
            Raised?.Invoke(new(MediationEventKind.LoadFailed, type, unitID) { Error = Failure });
            return;
        }
        _loaded.Add((type, unitID));
        Raised?.Invoke(new(MediationEventKind.Loaded, type, unitID, InfoOf(type)));
    }

    public bool IsReady(AdvertType type, string unitID) => _loaded.Contains((type, unitID));

    public void Show(AdvertType type, string unitID, string placement)
    {
        if (!_loaded.Remove((type, unitID)) || FailsToShow || _card != null || _states.IsSwitching)
            Raised?.Invoke(
                new(MediationEventKind.DisplayFailed, type, unitID, InfoOf(type, placement)) { Error = Failure }
            );
        else
            ShowCard(type, unitID, placement).Forget();
    }

    public void CreateBanner(string unitID, AnchorPosition position) => Load(AdvertType.Banner, unitID);

    public void SetBannerBackground(string unitID, Color color)
    {
        _bannerColor = color;
        _banner?.Background = color;
    }

    public void ShowBanner(string unitID)
    {
        if (_banner != null || !IsReady(AdvertType.Banner, unitID))
            return;
        _banner = new(NextTip()) { Background = _bannerColor };
        canvas.Add(_banner);
    }

    public void HideBanner(string unitID)
    {
        _banner?.Object.Destroy();
        _banner = null;
    }

    public void DestroyBanner(string unitID)
    {
        HideBanner(unitID);
        _loaded.Remove((AdvertType.Banner, unitID));
    }

    // These tune a real service. A banner shows its next tip whenever it reappears.
    public void SetLocalExtraParameter(AdvertType type, string unitID, string key, object? value) { }

    public void SetBannerExtraParameter(string unitID, string key, string value) { }

    public void SetBannerAutoRefresh(string unitID, bool isOn) { }

    static AdInfo InfoOf(AdvertType type, string? placement = null) => new(placement, "Tips", null, type.ToString());

    async Task ShowCard(AdvertType type, string unitID, string placement)
    {
        var isRewarded = type == AdvertType.Rewarded;
        var card = _card = new(NextTip(), isRewarded, IsMuted ? null : _audio);
        Raise(MediationEventKind.Displayed);
        try
        {
            canvas.Add(card);
            await card.Play();
        }
        finally
        {
            _card = null;
            card.Object.Destroy();
            if (isRewarded && card.IsWatched)
                Raise(MediationEventKind.ReceivedReward);
            Raise(MediationEventKind.Hidden);
        }

        void Raise(MediationEventKind kind) => Raised?.Invoke(new(kind, type, unitID, InfoOf(type, placement)));
    }

    Tip NextTip()
    {
        _lastTip = (_lastTip + 1 ?? random.Next(Tip.All.Count)) % Tip.All.Count;
        return Tip.All[_lastTip.Value];
    }

    /// <summary>Closes the card while its placement, which ends with the game state, is still attached.</summary>
    [EventHandler(GameStateEvent.CHANGE)]
    void OnStateChange() => _card?.Abort();
}

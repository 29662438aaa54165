using System.Numerics;
using Game.Adverts;
using Game.Core.UI;
using Game.Score;
using Kernel.Level;
using Kernel.Mechanics.RewardBoxes;
using Kernel.View;

namespace Game.Meta.RewardBox;

public static class RewardBoxEventSignal
{
    /// <summary>Raised when the widget may have to appear or disappear.</summary>
    public const string UPDATE = "RewardBoxEventSignal.UPDATE";

    /// <summary>Raised before the window of a box opens.</summary>
    public const string REVEAL = "RewardBoxEventSignal.REVEAL";

    /// <summary>Makes the widget play its entrance.</summary>
    public const string APPEAR = "RewardBoxEventSignal.APPEAR";
}

/// <summary>
/// Runs the gift that is hidden in a level and opened by adverts. It lives as long as the level's scene.
/// </summary>
sealed class RewardBoxManager(
    RewardBoxSettings settings,
    RewardBoxExperienceSettings experience,
    RewardBoxTracker tracker,
    ScoreFactory scores,
    IProfileManager profiles,
    IProgressionManager progression,
    RequirementChecker checker,
    ItemManager items,
    WindowManager windows,
    IActionQueue queue,
    EventDispatcher dispatcher,
    Random random,
    Loop loop
) : IInitialize, IDisposable, IScoreCollector, IStrategyContext, IRewardBoxListener, IGameplayInjectionProvider
{
    public const string AD_PLACEMENT = "rewarded_rewardbox";
    public const string PLACEMENT_ID = "inter_rewardbox";
    public const string TRANSACTION_SOURCE = "rewardbox";
    const float TrailRemoveDelay = 0.5f;

    readonly CancellationTokenSource _cancellation = new();

    [Inject]
    readonly LevelModel _level = null!;

    [Inject]
    readonly ViewManager _views = null!;

    [Inject]
    readonly IAdvertManager _adverts = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    [Inject]
    readonly IRemoteConfigRepository _remote = null!;

    List<IScoreStrategy> _strategies = [];
    List<IPack>? _selectedPacks;

    public RewardBoxRemoteConfig Config => experience.Value ?? settings.Config;
    public bool IsExperienceConfig => experience.Value != null;
    public RewardBoxProfile Profile => profiles.Get<RewardBoxProfile>();
    public bool ForceOnLevel => settings.ForceOnLevel;
    string GameID => _level.GameID ?? "";

    /// <summary>Whether the requirements passed when the level started.</summary>
    public bool IsInitialized { get; private set; }
    public bool IsActiveWidget { get; private set; }

    /// <summary>The current slot, or -1 after the last one was taken.</summary>
    public int SelectedPackIndex { get; private set; }
    public IPack? SelectedPack => _selectedPacks?.ElementAtOrDefault(SelectedPackIndex);
    public int SelectedPacksCount => _selectedPacks?.Count ?? 0;
    public RewardBoxChainScreen? ChainScreen { get; set; }

    public void Initialize()
    {
        settings.Refresh(_remote);
        // Without packs, a box would never open.
        if (Config.Reward.Count == 0 || !checker.Check(Config.ActivateRequirements))
            return;
        IsInitialized = true;
        _strategies = scores.CreateAll(settings.ScoreConfigs, Profile, this);
    }

    public void Dispose()
    {
        IsInitialized = false;
        _strategies.ForEach(strategy => strategy.Dispose());
        _strategies.Clear();
        _cancellation.Cancel();
    }

    public void AddedToLevel()
    {
        ResetChain();
        Profile.RegisterMechanicLevel(progression.GlobalLevelID);
        tracker.TrackExist(GameID);
    }

    public void OnRewardPicked(Vector3 position)
    {
        tracker.TrackCollect(GameID);
        if (!_cancellation.IsCancellationRequested)
            Reveal(position, _cancellation.Token).Forget();
    }

    /// <summary>Shows the box until the player closes it. An unfinished box keeps its packs and its slot.</summary>
    public async Task OpenRewardScreen()
    {
        if (_cancellation.IsCancellationRequested)
            return;
        if (_selectedPacks == null)
        {
            SelectedPackIndex = 0;
            _selectedPacks = Config.GetPacks(random, Profile.IsTutorialFirstShow);
        }
        if (_selectedPacks is not { } packs)
            return;
        tracker.Track(RewardBoxTracker.DISPLAY, GameID, packs.Count);
        IsActiveWidget = false;
        Signal(RewardBoxEventSignal.REVEAL);
        var template = Config.ChainMode
            ? experience.ChainScreenTemplate ?? settings.ChainGiftScreen
            : settings.GiftScreen;
        var screen = await windows.Ask(new RewardBoxScreenModel(GameID, packs, template));
        _cancellation.Token.ThrowIfCancellationRequested();
        IsActiveWidget = screen.Result == RewardBoxResult.None;
        if (!IsActiveWidget)
            Finish();
        else if (checker.Check(Config.InterstitialRequirements))
            await _adverts.TryShowInterstitial(PLACEMENT_ID, queue);
        Signal(RewardBoxEventSignal.UPDATE);
    }

    /// <summary>Moves on to the next slot, and returns whether there is one.</summary>
    public bool TrySelectNextPack(out int index)
    {
        index = SelectedPackIndex + 1 < SelectedPacksCount ? SelectedPackIndex + 1 : -1;
        SelectedPackIndex = index;
        return index >= 0;
    }

    public void ApplySelectedRewardForAd(int selectedIndex, IPack selectedPack)
    {
        Profile.AdWatched = true;
        // Saved with the last pack, so that a level that ends before the window has closed does not skip the timeout.
        if (selectedIndex == SelectedPacksCount - 1)
            Profile.Timestamp = TimeMachine.NowUnixSeconds();
        var context = new AnchorContext().AddAnchor(selectedPack.Reference, HUD.Center);
        var transaction = new Transaction(TransactionType.Advt, selectedPack, TRANSACTION_SOURCE, context);
        items.Apply(transaction);
        tracker.Track(RewardBoxTracker.AD_SUCCESS, GameID, selectedIndex + 1, selectedPack, transaction.Payload);
    }

    public void ResetChain()
    {
        _selectedPacks = null;
        SelectedPackIndex = 0;
    }

    public UIModuleInjection? GetInjection() =>
        IsInitialized ? new(settings.GiftWidget, CoreHUD.LeftRoot, settings.GiftWidget, int.MaxValue) : null;

    public bool TryGet(out IReadOnlyList<IScoreStrategy> strategies)
    {
        strategies = _strategies;
        return strategies.Count > 0;
    }

    public void ClaimScore(int score) { }

    public Task TryShowFeatureWinScreen(int score) => Task.CompletedTask;

    async Task Reveal(Vector3 source, CancellationToken ct)
    {
        IsActiveWidget = true;
        var z = _views.GetTopLayerPosition();
        var (min, max) = _views.Scene.View.ViewBox;
        var trail = new RewardBoxEffectContext(
            source with
            {
                Z = z,
            },
            _views.UIToWorld((min + max) / 2) with
            {
                Z = z,
            },
            settings.TrailFlyDuration,
            TrailRemoveDelay,
            Ease.InOutSine
        );
        _audio.PlaySound(settings.RewardBoxTrail);
        _views.PlayEffect<RewardTrailEffect>(source, trail).Forget();
        await loop.Delay(trail.Duration, ct);
        if (Device.IsNetworkReachable && _level.Locked == LockedValue.None)
            await OpenRewardScreen();
        else
            Signal(RewardBoxEventSignal.UPDATE);
    }

    void Finish()
    {
        _selectedPacks = null;
        Profile.Timestamp = TimeMachine.NowUnixSeconds();
    }

    void Signal(string type) => dispatcher.Dispatch(new SignalEvent(type));

    [EventHandler(WindowEvent.SHOW_PREPARATION)]
    void OnWindowShowPreparation(WindowModel model)
    {
        if (model is BaseWinScreenModel)
            ChainScreen?.CloseForWin();
    }
}

sealed class RewardBoxTracker(QMX analytics, ItemManager items)
{
    public const string DISPLAY = "display",
        WATCH_AD = "watch",
        AD_SUCCESS = "watch_success";

    public void TrackExist(string gameId) => Track("exist", gameId);

    public void TrackCollect(string gameId) => Track("collect", gameId);

    public void Track(string name, string gameId, int rewardNumber = 0, IPack? pack = null, string? payload = null)
    {
        var properties = new Properties { { "game_id", gameId } };
        if (pack != null)
            properties.Add(
                "reward_amount",
                pack switch
                {
                    CountPack count => count.Amount,
                    UnlimitedPack unlimited => unlimited.Period,
                    _ => 0L,
                }
            );
        if (rewardNumber > 0)
            properties.Add("reward_number", rewardNumber);
        if (pack != null)
            properties.Add("reward_name", items.Transcribe(pack.Reference));
        if (!string.IsNullOrEmpty(payload))
            properties.Add("payload", payload);
        analytics.LogEvent($"rewardbox_{name}", properties);
    }
}

using Game.Adverts;
using Game.Boosters;
using Game.Lives;
using Game.Progression;

namespace Game.Services.Tracking;

/// <summary>Reports screens, levels and resources to the advert network.</summary>
sealed class AxonEventTracker(ItemManager items, ItemConfig itemConfig, LivesManager lives)
{
    const string Hearts = "HEARTS";

    static readonly string[] PAGE_DENYLIST = ["Cheat", "Admin", "Timeout", "LevelEditor", "Editor"];
    static readonly string[] STATE_DENYLIST = ["InitState", "EmptyState", "LevelEditorState", "CorePreviewState"];

    [Inject]
    readonly IAxonTracker _axon = null!;

    [Inject]
    readonly IAdvertStatistics _adverts = null!;

    /// <summary>Whether running out of lives was reported and none have come back since.</summary>
    bool _depleted;

    [EventHandler(ApplicationEventSignal.STARTED)]
    void OnStarted() => _axon.AppOpened();

    [EventHandler(WindowEvent.SHOW_COMPLETION)]
    void OnWindow(WindowEvent e) => TrackScreen(e.Window, PAGE_DENYLIST);

    [EventHandler(GameStateEvent.READY)]
    void OnState(GameStateEvent e) => TrackScreen(e.CurrState, STATE_DENYLIST);

    [EventHandler(ProgressionEvent.START)]
    void OnLevelStart(ProgressionEvent e) => _axon.LevelStarted(e.LevelGlobalID + 1);

    [EventHandler(ProgressionEvent.PUBLISH)]
    void OnProgression(ProgressionEvent e)
    {
        if (e.WinStreak > 0)
            _axon.LevelCompleted(e.LevelGlobalID);
    }

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransaction(Transaction transaction)
    {
        if (transaction.Type == TransactionType.Void)
            return;
        var type = transaction.Type.ToString().ToLowerInvariant();
        foreach (var pack in transaction.Packs)
            if (pack is ConsumablePack or TransientPack && !pack.Empty && items.Track(pack))
                _axon.ResourceChanged(((CountPack)pack).Amount, KindOf(pack.Reference), transaction.Source, type);
        if (!transaction.Packs.Any(pack => pack.Reference == lives.Lives))
            return;
        var wasDepleted = _depleted;
        _depleted = !lives.HasLives();
        if (_depleted && !wasDepleted)
            _axon.EnergyDepleted(Hearts);
    }

    [EventHandler(HelperEvent.USED)]
    void OnHelperUsed(HelperEvent e) => _axon.PropUsed(e.Config?.AnalyticsName);

    void TrackScreen(Type? screen, string[] denied)
    {
        if (screen != null && !denied.Any(part => screen.Name.Contains(part, StringComparison.OrdinalIgnoreCase)))
            _axon.ScreenShown(screen.Name);
    }

    string KindOf(ItemReference item) =>
        item == lives.Lives ? Hearts
        : item == _adverts.Token ? "TICKETS"
        : item == itemConfig.Hard ? "COINS"
        : "OTHER";
}

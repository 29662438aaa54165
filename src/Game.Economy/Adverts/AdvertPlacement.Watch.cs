using Game.Adverts;

namespace Game.Economy.Adverts;

public abstract partial class AdvertPlacement
{
    [Inject]
    readonly IAudioManager _audio = null!;

    [Inject]
    readonly List<IAdvertTracker> _revenueTrackers = [];

    Selection? _activeSelection;

    /// <summary>Exists while an advert is on screen, and completes when it closes or fails.</summary>
    Completion? _watch;

    /// <summary>The first result of the watch: a reward is reported before the close that dismisses it.</summary>
    AdvertData? _outcome;

    public virtual async Task<AdvertResult> Watch()
    {
        // A second call must not disturb the selection of the running watch.
        if (_watch != null)
            return AdvertResult.Failure;
        _activeSelection = null;
        Tracker.OfferTaken(ID);
        if (!IsReady(out _) || Select() is not { } selection || !Provider.Attach(this))
            return AdvertResult.Failure;

        var (type, unit, _) = selection;
        try
        {
            var data = await Show(selection);
            var isWatched = data.Result == AdvertResult.Success;
            Track(isWatched ? "advert_placement_watch_success" : "advert_placement_watch_failure", type, unit, data);
            if (data.Result != AdvertResult.Failure)
                return data.Result;
            Track("advert_placement_alert", type, unit, data);
            if (ShouldShowFailureAlert(data))
                await WindowManager.Ask(CreateFailureAlert(data));
            return data.Result;
        }
        finally
        {
            // Listeners resume the game on this, so it is sent however the watch ends.
            Dispatch(AdvertEvent.DISPLAYED, type);
        }
    }

    public void OnAdClicked(AdvertData data)
    {
        if (Accept("ad_clicked", data) is var (type, unit, _))
            Track("advert_click", type, unit, data);
    }

    public void OnAdDisplayed(AdvertData data)
    {
        if (Accept("ad_displayed", data) is not var (type, unit, _))
            return;
        Track("advert_display_success", type, unit, data);
        Dispatch(AdvertEvent.DISPLAY_SUCCESS, type);
    }

    public void OnAdDisplayFailed(AdvertData data)
    {
        if (Accept("ad_display_failed", data) is not var (type, unit, _))
            return;
        Track("advert_display_failure", type, unit, data);
        Dispatch(AdvertEvent.DISPLAY_FAILURE, type);
        EndWatch(data);
    }

    public void OnAdHidden(AdvertData data)
    {
        if (Accept("ad_hidden", data) is not var (type, unit, _))
            return;
        if (data.Result == AdvertResult.Dismiss)
        {
            Track("advert_dismiss", type, unit, data);
            Dispatch(AdvertEvent.DISMISS, type);
        }
        else if (data.Result == AdvertResult.Success)
            CountWatch(type);
        EndWatch(data);
    }

    public void OnAdReceivedReward(AdvertData data)
    {
        if (Accept("ad_reward_received", data) is not var (type, unit, _))
            return;
        Track("advert_reward", type, unit, data);
        CountWatch(type);
        _outcome ??= data;
    }

    public void OnAdRevenuePaid(AdvertData data)
    {
        if ((Accept("ad_revenue_paid", data) ?? FindCandidate(data.UnitID)) is not var (type, unit, _))
        {
            Log.Error($"[Advert] OnAdRevenuePaid skip unknown unit: {data.UnitID}");
            return;
        }
        Track(AdvertTracker.RevenueEvent, type, unit, data);
        foreach (var tracker in _revenueTrackers)
            tracker.Track(data);
    }

    public void OnAdReviewCreativeIdGenerated(AdvertData data)
    {
        if (Accept("ad_review_creative_id", data) is var (type, unit, _))
            Track("advert_review_id_generated", type, unit, data);
    }

    public bool IsCurrentSelection(AdvertData data) => _activeSelection is { } active && active.Unit.ID == data.UnitID;

    static AlertWindowModel CreateFailureAlert(AdvertData data) =>
        data.Status == AdvertStatus.Offline
            ? new("ads.error.header", "ads.error.internet", new NoConnectionAlertIcon())
            : new("ads.error.header", "ads.error");

    Selection? Select()
    {
        var selection = ResolveSelection();
        if (selection is not var (type, unit, revenue))
        {
            Log.Warning($"[Advert] Placement {ID} watch skipped: no ready ad unit candidate");
            return null;
        }
        Log.Info(
            $"[Advert] Placement {ID} selected ad unit: type={type}, id={unit.ID}, name={unit.Name}, "
                + FormattableString.Invariant($"revenue={revenue:F6}")
        );
        AdvertDiagnostics.TrackPlacement("placement_selected", Segment, ID, type, unit, revenue);
        OnPlacementClicked(type);
        Track("advert_placement_click", type, unit);
        return selection;
    }

    async Task<AdvertData> Show(Selection selection)
    {
        var (type, unit, revenue) = selection;
        _activeSelection = selection;
        _outcome = null;
        _watch = new();
        try
        {
            Track("advert_display", type, unit);
            Track("advert_placement_watch", type, unit);
            Dispatch(AdvertEvent.DISPLAY, type);
            AdvertDiagnostics.TrackPlacement("display_request", Segment, ID, type, unit, revenue);
            var start = Loop.Frame.RealTime;
            Provider.Display(type, unit, ID, mute: _audio.Mute || !_audio.Sound);
            await _watch;
            return _outcome.GetValueOrDefault() with { Watchtime = (int)((Loop.Frame.RealTime - start) * 1000) };
        }
        finally
        {
            Provider.Detach(this);
            _watch = null;
        }
    }

    /// <summary>Records a callback, and returns the current selection if the callback is about its unit.</summary>
    Selection? Accept(string operation, AdvertData data)
    {
        AdvertDiagnostics.TrackCallback(operation, Segment, ID, data);
        return IsCurrentSelection(data) ? _activeSelection : null;
    }

    Selection? FindCandidate(string? unitID)
    {
        foreach (var (type, unit) in GetCandidates())
            if (unit.ID == unitID)
                return new(type, unit, 0);
        return null;
    }

    void CountWatch(AdvertType type)
    {
        Journal.Log(new(GetJournalAdvertType(type), ID, AdvertAction.Watch), count: true);
        if (Constants.Admin)
            Log.Info($"[Advert] {type} success True, countable");
        Dispatch(AdvertEvent.SUCCESS, type, count: true);
    }

    void EndWatch(AdvertData data)
    {
        _outcome ??= data;
        _watch?.TrySet();
    }
}

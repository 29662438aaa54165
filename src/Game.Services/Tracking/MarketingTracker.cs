using Game.Adverts;
using Game.Progression;

namespace Game.Services.Tracking;

/// <summary>Reports the player's milestones to the attribution and the outside analytics service.</summary>
public sealed class MarketingTracker(IProfileManager profiles, Loop loop)
{
    [Inject]
    readonly IAdjustManager _adjust = null!;

    [Inject]
    readonly IFirebaseManager _firebase = null!;

    [Inject]
    readonly IAxonTracker _axon = null!;

    [Inject]
    readonly IAdvertStatistics _adverts = null!;

    public void TrackTutorialComplete()
    {
        TrackEvent("tutorial_complete");
        _axon.TutorialCompleted();
    }

    void TrackEvent(string name, Dictionary<string, object?>? parameters = null)
    {
        Log.Info($"[MarketingTracker] Track event: {name}");
        _adjust.Track(name, parameters);
        _firebase.Track(name, parameters);
    }

    [EventHandler(ProfileEventSignal.LOADED)]
    void OnProfileLoaded()
    {
        if (profiles.IsInitial)
            TrackEvent("install");
    }

    [EventHandler(ProgressionEvent.PUBLISH)]
    void OnProgression(ProgressionEvent e)
    {
        if (e.WinStreak > 0)
            TrackEvent($"level_{e.LevelGlobalID}");
    }

    [EventHandler("MetaBuildingEvent.STAGE_UNLOCK")]
    void OnStageUnlock(int stage) => TrackEvent($"unlock_stage_{stage + 1}");

    [EventHandler(AdvertEvent.SUCCESS)]
    void OnAdvert(AdvertEvent e)
    {
        if (e.AdvertType == AdvertType.Banner || !e.Count)
            return;
        var count = _adverts.WatchedCount;
        TrackEvent(
            "ads_stats",
            new()
            {
                ["customer_user_id"] = profiles.UserID,
                ["type"] = e.AdvertType.ToString().ToLowerInvariant(),
                ["timestamp"] = loop.Clock.UtcNow.Ticks,
                ["version"] = profiles.CurrentVersion.ToString(),
                ["count"] = count,
            }
        );
        TrackEvent($"ads_stats_{count}", new() { ["customer_user_id"] = profiles.UserID });
    }
}

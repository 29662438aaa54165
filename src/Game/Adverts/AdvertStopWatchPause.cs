using Kernel.Session;

namespace Game.Adverts;

/// <summary>Keeps full-screen adverts out of a level's playing time.</summary>
sealed class AdvertStopWatchPause(GamePlayStopWatch stopWatch)
{
    [EventHandler(AdvertEvent.DISPLAY)]
    void OnDisplay(AdvertEvent e)
    {
        if (e.AdvertType != AdvertType.Banner)
            stopWatch.Pause(this);
    }

    [EventHandler(AdvertEvent.DISPLAYED), EventHandler(AdvertEvent.DISPLAY_FAILURE)]
    void OnDisplayed(AdvertEvent e)
    {
        if (e.AdvertType != AdvertType.Banner)
            stopWatch.Resume(this).Forget();
    }
}

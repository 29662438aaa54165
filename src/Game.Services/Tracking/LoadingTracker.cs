namespace Game.Services.Tracking;

/// <summary>Reports how long each stage of the start-up took to reach.</summary>
sealed class LoadingTracker(QMX qmx, Loop loop) : IInitialize
{
    public void Initialize() => Track("loading_initial");

    [EventHandler(ApplicationEventSignal.STARTUP)]
    void OnStartup() => Track("loading_startup");

    [EventHandler(ApplicationEventSignal.SETUPED)]
    void OnSetuped() => Track("loading_setuped");

    [EventHandler(ApplicationEventSignal.STARTED)]
    void OnStarted() => Track("loading_complete");

    void Track(string name) =>
        qmx.LogEvent(name, new() { { "frame", loop.Frame.Number }, { "timer", (float)loop.Frame.RealTime } });
}

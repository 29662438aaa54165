namespace Kernel.Session;

/// <summary>Measures a level's playing time, excluding windows and other interruptions.</summary>
public sealed class GamePlayStopWatch(Loop loop)
{
    readonly HashSet<object> _interruptions = [];
    double _begin,
        _end;
    bool _isCrowned;

    public float Elapsed => (float)((_isCrowned || Paused ? _end : Now) - _begin);
    public bool Paused => _interruptions.Count > 0;

    double Now => loop.Frame.Time;

    public void Begin()
    {
        _isCrowned = false;
        _begin = _end = Now;
    }

    /// <summary>Freezes the elapsed time when the level is won.</summary>
    public void Crown()
    {
        if (!Paused)
            _end = Now;
        _isCrowned = true;
    }

    /// <summary>Pauses until <see cref="Resume"/> is called with the same object.</summary>
    public void Pause(object source)
    {
        if (!Paused && !_isCrowned)
            _end = Now;
        _interruptions.Add(source);
    }

    /// <summary>Resumes a frame later, so that the gap between two consecutive windows is not counted.</summary>
    public async Task Resume(object source)
    {
        if (!_interruptions.Remove(source))
            return;
        // The source may pause again before the frame is over.
        var gap = new object();
        _interruptions.Add(gap);
        await loop.NextFrame();
        _interruptions.Remove(gap);
        if (Paused || _isCrowned)
            return;
        _begin += Now - _end;
    }

    [EventHandler(WindowEvent.SHOW_INITIATION)]
    void OnWindowShown(WindowModel model) => Pause(model);

    [EventHandler(WindowEvent.HIDE_COMPLETION)]
    void OnWindowHidden(WindowModel model) => Resume(model).Forget();

    [EventHandler(ApplicationEventSignal.PAUSE)]
    void OnPause() => Pause(ApplicationEventSignal.PAUSE);

    [EventHandler(ApplicationEventSignal.RESUME)]
    void OnResume() => Resume(ApplicationEventSignal.PAUSE).Forget();

    [EventHandler(ApplicationEventSignal.UNFOCUS)]
    void OnUnfocus() => Pause(ApplicationEventSignal.UNFOCUS);

    [EventHandler(ApplicationEventSignal.FOCUS)]
    void OnFocus() => Resume(ApplicationEventSignal.UNFOCUS).Forget();
}

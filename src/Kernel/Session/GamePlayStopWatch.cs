namespace Kernel.Session;

/// <summary>How long a level is played. What keeps the player from playing doesn't count.</summary>
public sealed class GamePlayStopWatch(Loop loop)
{
    static readonly object Absence = new();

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

    /// <summary>The level is won: the time stands for good.</summary>
    public void Crown()
    {
        if (!Paused)
            _end = Now;
        _isCrowned = true;
    }

    /// <summary>Until the same object resumes it.</summary>
    public void Pause(object who)
    {
        if (!Paused && !_isCrowned)
            _end = Now;
        _interruptions.Add(who);
    }

    /// <summary>A frame later: when one window makes room for another, the time between them doesn't count either.</summary>
    public async Task Resume(object who)
    {
        await loop.NextFrame();
        if (!_interruptions.Remove(who) || Paused || _isCrowned)
            return;
        _begin += Now - _end;
    }

    [EventHandler(WindowEvent.SHOW_INITIATION)]
    void OnWindowShown(WindowModel model) => Pause(model);

    [EventHandler(WindowEvent.HIDE_COMPLETION)]
    void OnWindowHidden(WindowModel model) => Resume(model).Forget();

    [EventHandler(ApplicationEventSignal.PAUSE)]
    [EventHandler(ApplicationEventSignal.UNFOCUS)]
    void OnPlayerGone() => Pause(Absence);

    [EventHandler(ApplicationEventSignal.RESUME)]
    [EventHandler(ApplicationEventSignal.FOCUS)]
    void OnPlayerBack() => Resume(Absence).Forget();
}

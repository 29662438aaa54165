using Engine.Graphics;

namespace Core.UI;

/// <summary>Counts down to a moment. Its text is made once a second.</summary>
public sealed class Timer(TextKind kind = TextKind.Value) : Label(kind)
{
    Func<long>? _countdown;
    Func<long, string> _formatter = Time.WidgetFormat;
    Action? _onUpdate,
        _onComplete;
    long _seconds = -1;
    bool _isOver,
        _cleanup;

    /// <summary>Shown in place of zero.</summary>
    public LocalizationText OverText { get; set; }

    /// <summary>From now on, on the game's clock.</summary>
    public Timer Countdown(long seconds, Func<long, string>? formatter = null)
    {
        var end = TimeMachine.NowUnixSeconds() + seconds;
        return Countdown(() => end - TimeMachine.NowUnixSeconds(), formatter);
    }

    /// <param name="countdown">The seconds left. They may become more again.</param>
    public Timer Countdown(Func<long> countdown, Func<long, string>? formatter = null)
    {
        (_countdown, _formatter, _seconds, _isOver) = (countdown, formatter ?? Time.WidgetFormat, -1, false);
        Tick();
        return this;
    }

    /// <summary>Called whenever another second is shown.</summary>
    public Timer OnUpdate(Action? callback)
    {
        _onUpdate = callback;
        return this;
    }

    /// <summary>Called once each time it comes to zero.</summary>
    public Timer OnComplete(Action? callback)
    {
        _onComplete = callback;
        return this;
    }

    /// <summary>Whether it forgets both callbacks at zero.</summary>
    public Timer Cleanup(bool cleanup)
    {
        _cleanup = cleanup;
        return this;
    }

    /// <summary>Stands still with its last text.</summary>
    public void Reset() => _countdown = null;

    protected override void Update(float dt) => Tick();

    void Tick()
    {
        if (_countdown == null)
            return;
        var seconds = Math.Max(0, _countdown());
        if (seconds != _seconds)
        {
            (_seconds, _isOver) = (seconds, false);
            if (seconds == 0 && OverText.IsValid)
                Set(OverText.Key!, OverText.Parameters ?? []);
            else
                Set(_formatter(seconds));
            _onUpdate?.Invoke();
        }
        if (seconds > 0 || _isOver)
            return;
        _isOver = true;
        var callback = _onComplete;
        if (_cleanup)
            _onUpdate = _onComplete = null;
        callback?.Invoke();
    }
}

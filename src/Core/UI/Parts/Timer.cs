using Engine.Graphics;

namespace Core.UI;

/// <summary>A label that counts down. Its text is rebuilt once per second.</summary>
public sealed class Timer(TextKind kind = TextKind.Value) : Label(kind)
{
    Func<long>? _countdown;
    Func<long, string> _formatter = Time.WidgetFormat;
    Action? _onUpdate,
        _onComplete;
    long _seconds = -1;
    bool _isOver,
        _cleanup;

    /// <summary>The text shown instead of zero.</summary>
    public LocalizationText OverText { get; set; }

    /// <summary>The key of a text that takes the time as its parameter, or <c>null</c> for the time alone.</summary>
    public string? Caption { get; set; }

    /// <summary>Counts down from now, on the game's clock.</summary>
    public Timer Countdown(long seconds, Func<long, string>? formatter = null)
    {
        var end = TimeMachine.NowUnixSeconds() + seconds;
        return Countdown(() => end - TimeMachine.NowUnixSeconds(), formatter);
    }

    /// <param name="countdown">Returns the remaining seconds, which may increase again.</param>
    public Timer Countdown(Func<long> countdown, Func<long, string>? formatter = null)
    {
        _countdown = countdown;
        _formatter = formatter ?? Time.WidgetFormat;
        _seconds = -1;
        _isOver = false;
        Tick();
        return this;
    }

    /// <summary>Sets the callback for each change of the displayed second.</summary>
    public Timer OnUpdate(Action? callback)
    {
        _onUpdate = callback;
        return this;
    }

    /// <summary>Sets the callback for each time the countdown reaches zero.</summary>
    public Timer OnComplete(Action? callback)
    {
        _onComplete = callback;
        return this;
    }

    /// <summary>Sets whether both callbacks are cleared at zero.</summary>
    public Timer Cleanup(bool cleanup)
    {
        _cleanup = cleanup;
        return this;
    }

    /// <summary>Stops counting and keeps the last text.</summary>
    public void Reset() => _countdown = null;

    protected override void Update(float dt) => Tick();

    void Tick()
    {
        if (_countdown == null)
            return;
        var seconds = Math.Max(0, _countdown());
        if (seconds != _seconds)
        {
            _seconds = seconds;
            _isOver = false;
            if (seconds == 0 && OverText.IsValid)
                Set(OverText.TextKey, OverText.Parameters ?? []);
            else if (Caption != null)
                Set(Caption, _formatter(seconds));
            else
                SetLiteral(_formatter(seconds));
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

using Engine.Graphics;

namespace Core.UI;

/// <summary>Counts down to a moment. Its text is made once a second.</summary>
public sealed class Timer(TextKind kind = TextKind.Value) : Label(kind)
{
    Func<long>? _countdown;
    Func<long, string> _formatter = Time.WidgetFormat;
    long _seconds = -1;
    bool _isOver;

    /// <summary>Shown in place of zero.</summary>
    public LocalizationText OverText { get; set; }

    public Action? Updated { get; set; }

    /// <summary>Once each time it comes to zero.</summary>
    public Action? Completed { get; set; }

    /// <summary>From now on, on the game's clock.</summary>
    public void Countdown(long seconds, Func<long, string>? formatter = null)
    {
        var end = TimeMachine.NowUnixSeconds() + seconds;
        Countdown(() => end - TimeMachine.NowUnixSeconds(), formatter);
    }

    /// <param name="countdown">The seconds left. They may become more again.</param>
    public void Countdown(Func<long> countdown, Func<long, string>? formatter = null)
    {
        (_countdown, _formatter, _seconds, _isOver) = (countdown, formatter ?? Time.WidgetFormat, -1, false);
        Tick();
    }

    /// <summary>Stands still with its last text.</summary>
    public void Stop() => _countdown = null;

    protected override void Update(float dt) => Tick();

    void Tick()
    {
        if (_countdown == null) return;
        var seconds = Math.Max(0, _countdown());
        if (seconds != _seconds)
        {
            (_seconds, _isOver) = (seconds, false);
            if (seconds == 0 && OverText.IsValid) Set(OverText.Key!, OverText.Parameters ?? []);
            else Set(_formatter(seconds));
            Updated?.Invoke();
        }
        if (seconds > 0 || _isOver) return;
        _isOver = true;
        Completed?.Invoke();
    }
}

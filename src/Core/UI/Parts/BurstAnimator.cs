using Engine.Graphics;

namespace Core.UI;

/// <summary>Shows a number that counts up or down: as digits, as a time, or inside a localized text.</summary>
public sealed class BurstAnimator : Element
{
    readonly Action<long> _show;
    Tween? _count;
    double _endsAt;

    /// <summary>Shows the number as digits, without allocating while it counts.</summary>
    public BurstAnimator(TextKind kind = TextKind.Value, bool useNumberGroups = true, string prefix = "")
        : this(new NumberLabel(kind) { UseGroups = useNumberGroups, Prefix = prefix }) { }

    /// <summary>Shows the number as the only parameter of the label's text.</summary>
    public BurstAnimator(Label label)
        : this(label, value => label.UpdateParameters(value)) { }

    /// <summary>Shows the number as a duration in seconds.</summary>
    public BurstAnimator(Label label, TimeFormat format, string separator = ":")
        : this(label, value => label.UpdateText(Time.Format(value, format, separator))) { }

    /// <summary>Shows the number as a function words it.</summary>
    public BurstAnimator(Label label, Func<long, string> format)
        : this(label, value => label.UpdateText(format(value))) { }

    BurstAnimator(NumberLabel digits)
        : this(digits, value => digits.Value = value) { }

    BurstAnimator(Element text, Action<long> show)
    {
        Add(text);
        _show = show;
        show(0);
    }

    /// <summary>The number currently shown.</summary>
    public long Current { get; private set; }

    /// <summary>Stops counting and shows the value.</summary>
    public void Initialize(long value)
    {
        Stop();
        Show(value);
    }

    /// <summary>Counts from the number shown to the value, in unscaled time.</summary>
    public void Animate(long value, float duration = 0.5f)
    {
        if (duration <= 0 || Object.Scene?.Loop is not { } loop)
        {
            Initialize(value);
            return;
        }
        Stop();
        var from = Current;
        _endsAt = loop.Frame.UnscaledTime + duration;
        _count = loop.Tweens.Start(new Tween(duration, Step) { Target = this, IsUnscaled = true });

        void Step(float t) => Show(from + (long)Math.Round((value - from) * (double)t));
    }

    /// <summary>Stops counting at the number shown.</summary>
    public void Stop() => _count?.Kill();

    /// <summary>Returns the seconds until the running count ends, or 0 if there is none.</summary>
    public float Remains() =>
        _count is { IsOver: false } ? (float)Math.Max(0, _endsAt - Object.Scene!.Loop.Frame.UnscaledTime) : 0;

    void Show(long value)
    {
        if (value == Current)
            return;
        Current = value;
        _show(value);
    }
}

using Engine.Graphics;
using Timer = Core.UI.Timer;

namespace Game.Widgets;

/// <summary>What a round widget and a banner have in common: a look, a caption or countdown, and a badge.</summary>
public abstract class BaseWidgetFace : Pressable
{
    [Inject]
    readonly UITutorialLocker _locker = null!;

    Func<long>? _countdown;
    bool _hasNews;

    protected BaseWidgetFace() => Badge.Object.IsActiveSelf = false;

    public WidgetLook Look
    {
        get;
        set
        {
            field = value;
            OnLookChanged();
        }
    }

    /// <summary>A countdown below this many seconds is shown as <see cref="WidgetLook.Ending"/>.</summary>
    public long EndingSeconds { get; set; } = 3600;

    /// <summary>The name by which a tutorial lets this widget be clicked while it locks the others.</summary>
    public string? TutorialTarget { get; set; }

    protected WidgetChip Chip { get; } = new();
    protected Badge Badge { get; } = new() { IgnoresPointer = true };

    /// <summary>Shows a text on the chip. An empty one hides the chip.</summary>
    public void SetCaption(LocalizationText text)
    {
        _countdown = null;
        Chip.Text.Reset();
        Chip.Text.UpdateKey(text);
        Chip.Object.IsActiveSelf = text.IsValid;
        OnLookChanged();
    }

    /// <summary>Shows the remaining seconds on the chip.</summary>
    /// <param name="overText">The text shown instead of zero.</param>
    public Timer SetCountdown(
        Func<long> seconds,
        Func<long, string>? formatter = null,
        LocalizationText overText = default
    )
    {
        Chip.Text.OverText = overText;
        _countdown = seconds;
        Chip.Object.IsActiveSelf = true;
        return Chip.Text.OnUpdate(OnLookChanged).Countdown(seconds, formatter);
    }

    /// <summary>Shows or hides the dot for something new. A waiting reward needs none, because the chip is green.</summary>
    public void SetBadge(bool isShown)
    {
        Badge.SetLiteral(null);
        _hasNews = isShown;
        OnLookChanged();
    }

    /// <summary>Shows a count; 0 hides it.</summary>
    public void SetBadge(int count)
    {
        _hasNews = false;
        Badge.SetLiteral(count > 99 ? "99+" : "{0}", count);
        Badge.Object.IsActiveSelf = count > 0;
    }

    protected virtual void OnLookChanged()
    {
        Chip.Look = Look == WidgetLook.Running && _countdown?.Invoke() < EndingSeconds ? WidgetLook.Ending : Look;
        if (Badge.IsDot)
            Badge.Object.IsActiveSelf = _hasNews && Look != WidgetLook.Claim;
    }

    protected override void Click()
    {
        if (!_locker.Check(TutorialTarget))
            base.Click();
    }
}

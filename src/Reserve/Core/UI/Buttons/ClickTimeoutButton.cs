namespace Core.UI;

/// <summary>A button that ignores a second click within half a second.</summary>
public sealed class ClickTimeoutButton : Button
{
    public const float CLICK_TIMEOUT = 0.5f;

    public ClickTimeoutButton(TextKey key = default, Action? clicked = null, Tone? tone = null)
        : base(key, clicked, tone) => ClickTimeout = CLICK_TIMEOUT;
}

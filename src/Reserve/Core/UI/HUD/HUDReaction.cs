namespace Core.UI;

/// <summary>Sets animator triggers in response to HUD events.</summary>
/// <param name="triggers">Triggers by event type, such as <see cref="HUDEvent.HIDE_INITIATION"/>.</param>
public sealed class HUDReaction(StateAnimator animator, IReadOnlyDictionary<string, string> triggers)
    : Component,
        IEventListener
{
    public bool IsListenerActive => IsActive;

    [EventHandler(HUDEvent.SHOW_INITIATION), EventHandler(HUDEvent.SHOW_COMPLETION)]
    [EventHandler(HUDEvent.HIDE_INITIATION), EventHandler(HUDEvent.HIDE_COMPLETION)]
    void OnHUD(HUDEvent e)
    {
        if (triggers.TryGetValue(e.Type, out var trigger))
            animator.SetTrigger(trigger);
    }
}

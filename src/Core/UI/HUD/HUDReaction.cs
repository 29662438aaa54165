namespace Core.UI;

/// <summary>Lets an animator follow the HUD: each event sets off the trigger it was given.</summary>
/// <param name="triggers">By the event's type, such as <see cref="HUDEvent.HIDE_INITIATION"/>.</param>
public sealed class HUDReaction(StateAnimator animator, IReadOnlyDictionary<string, string> triggers)
    : Component,
        IEventListener
{
    /// <summary>Passed over while it is out of sight.</summary>
    public bool IsListenerActive => IsActive;

    [EventHandler(HUDEvent.SHOW_INITIATION), EventHandler(HUDEvent.SHOW_COMPLETION)]
    [EventHandler(HUDEvent.HIDE_INITIATION), EventHandler(HUDEvent.HIDE_COMPLETION)]
    void OnHUD(HUDEvent e)
    {
        if (triggers.TryGetValue(e.Type, out var trigger))
            animator.SetTrigger(trigger);
    }
}

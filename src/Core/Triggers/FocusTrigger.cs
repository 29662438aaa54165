namespace Core.Triggers;

/// <summary>Fires when the player returns after a break, unless they left to make a payment.</summary>
public sealed class FocusTrigger(Loop loop) : ActionQueueTrigger
{
    static readonly TimeSpan Break = TimeSpan.FromSeconds(30);

    DateTime? _leftAt;
    bool _isPaying;

    [EventHandler(ApplicationEventSignal.UNFOCUS), EventHandler(ApplicationEventSignal.PAUSE)]
    void OnLeave() => _leftAt ??= loop.Clock.UtcNow;

    [EventHandler("AghanimEvent.START_PURCHASE")]
    void OnPurchase() => _isPaying = true;

    // Both signals are raised on return; only the first finds the time of leaving.
    [EventHandler(ApplicationEventSignal.FOCUS), EventHandler(ApplicationEventSignal.RESUME)]
    void OnReturn()
    {
        var leftAt = _leftAt;
        var wasPaying = _isPaying;
        _leftAt = null;
        _isPaying = false;
        if (!wasPaying && loop.Clock.UtcNow - leftAt >= Break)
            Fire();
    }
}

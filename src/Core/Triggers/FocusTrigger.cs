namespace Core.Triggers;

/// <summary>The player comes back after a break. One who was sent away to pay has had none.</summary>
public sealed class FocusTrigger(Loop loop) : ActionQueueTrigger
{
    static readonly TimeSpan Break = TimeSpan.FromSeconds(30);

    DateTime? _leftAt;
    bool _isPaying;

    [EventHandler(ApplicationEventSignal.UNFOCUS), EventHandler(ApplicationEventSignal.PAUSE)]
    void OnLeave() => _leftAt ??= loop.Clock.UtcNow;

    [EventHandler("AghanimEvent.START_PURCHASE")]
    void OnPurchase() => _isPaying = true;

    /// <summary>Coming back is told twice: only the first time finds when the player left.</summary>
    [EventHandler(ApplicationEventSignal.FOCUS), EventHandler(ApplicationEventSignal.RESUME)]
    void OnReturn()
    {
        var (leftAt, wasPaying) = (_leftAt, _isPaying);
        (_leftAt, _isPaying) = (null, false);
        if (!wasPaying && loop.Clock.UtcNow - leftAt >= Break)
            Fire();
    }
}

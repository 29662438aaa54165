namespace Engine;

/// <summary>Holds notifications in memory for the window, which announces them while it is minimized.</summary>
public sealed class WindowNotificationCenter(IClock clock) : INotificationCenter
{
    readonly List<LocalNotification> _scheduled = [];
    LocalNotification? _shown;
    DateTime _awaySince;

    public event Action<string?>? Opened;

    public NotificationPermission Permission => NotificationPermission.Granted;

    public bool HasScheduled => _scheduled.Count > 0;

    public Task<bool> RequestPermission() => Task.FromResult(true);

    public void Send(LocalNotification notification) => _scheduled.Add(notification);

    public void CancelScheduled() => _scheduled.Clear();

    /// <summary>Called when the window is minimized or restored.</summary>
    public void SetMinimized(bool isMinimized)
    {
        _awaySince = clock.UtcNow;
        if (!isMinimized && _shown is { } shown)
            Opened?.Invoke(shown.ID);
        _shown = null;
    }

    /// <summary>Returns the earliest notification that fell due while the window was minimized, if any.</summary>
    public LocalNotification? TakeDue()
    {
        var now = clock.UtcNow;
        while (_scheduled.MinBy(entry => entry.FireTime) is { } next && next.FireTime <= now)
        {
            _scheduled.Remove(next);
            if (next.RepeatInterval is { Ticks: > 0 } interval)
                _scheduled.Add(next with { FireTime = now + interval });
            if (next.FireTime < _awaySince)
                continue;
            _shown = next;
            return next;
        }
        return null;
    }
}

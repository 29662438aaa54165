namespace Game.Meta.LiveOps;

/// <summary>
/// The main window of an event. It opens as the player last saw the event, and then plays what has changed since. All
/// changes end with the window. If one fails, the window is drawn anew and stays usable.
/// </summary>
public abstract class ReplayWindow<TModel> : Window<TModel>
    where TModel : WindowModel
{
    CancellationTokenSource _changes = new();
    int _holds;

    /// <summary>Whether a change plays that the player has to watch. The player cannot close the window meanwhile.</summary>
    public bool IsInAnimation => _holds > 0;

    /// <summary>Cancelled when the window begins to close, however that happens, and when its changes are stopped.</summary>
    public CancellationToken Lifetime => _changes.Token;

    protected EventFrame Frame => (EventFrame)Container;

    /// <summary>Completes when the replay that began on opening has ended. Never fails.</summary>
    protected Task Replayed { get; private set; } = Task.CompletedTask;

    protected override async Task ShowCompletion(CancellationToken ct)
    {
        await base.ShowCompletion(ct);
        Replayed = Play(Replay);
    }

    protected override Task HideInitiation(CancellationToken ct)
    {
        StopChanges();
        return base.HideInitiation(ct);
    }

    protected override void OnEnded() => StopChanges();

    protected override void ClosedByUser()
    {
        if (!IsInAnimation)
            base.ClosedByUser();
    }

    /// <summary>Plays what has changed since the player last looked. Called when the window has opened.</summary>
    protected virtual Task Replay(CancellationToken ct) => Task.CompletedTask;

    /// <summary>Draws the window anew without animation, after a change has failed.</summary>
    protected virtual void Restore() { }

    /// <summary>Called when the first hold begins and when the last one has ended.</summary>
    protected virtual void OnHeld(bool isHeld) { }

    /// <summary>Plays a change until it ends or the window closes. The returned task never fails.</summary>
    protected async Task Play(Func<CancellationToken, Task> change)
    {
        var ct = Lifetime;
        try
        {
            await change(ct);
        }
        catch (OperationCanceledException) { }
        catch (Exception ex)
        {
            Log.Error($"[LiveOps] {GetType().Name}: {ex.Message}", ex);
            if (ct.IsCancellationRequested)
                return;
            StopChanges();
            Log.Guard(Restore);
        }
    }

    /// <summary>Keeps the player from closing the window until the result is disposed or the window closes.</summary>
    protected IDisposable Hold()
    {
        var changes = _changes;
        if (++_holds == 1)
            OnHeld(true);
        return new Disposable(() =>
        {
            if (_changes == changes && --_holds == 0)
                OnHeld(false);
        });
    }

    /// <summary>Cancels all running changes and releases their holds.</summary>
    protected void StopChanges()
    {
        var (changes, wasHeld) = (_changes, IsInAnimation);
        _changes = new();
        _holds = 0;
        if (wasHeld)
            OnHeld(false);
        changes.Cancel();
    }

    /// <summary>Returns a click handler that is ignored during an animation.</summary>
    protected Action UnlessHeld(Action clicked) =>
        () =>
        {
            if (!IsInAnimation)
                clicked();
        };
}

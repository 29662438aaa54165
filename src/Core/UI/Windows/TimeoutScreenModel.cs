namespace Core.UI;

/// <summary>
/// Covers the screen while the game waits for an external operation:
/// <code>
/// using ITimeoutLifecycle wait = windows.Show(new TimeoutScreenModel(10));
/// await Buy(wait.CancellationToken);
/// </code>
/// </summary>
public interface ITimeoutLifecycle : IUILifecycle, IDisposable
{
    /// <summary>Cancelled when the player gives up.</summary>
    CancellationToken CancellationToken { get; }
}

public sealed class TimeoutScreenModel : WindowModel, ITimeoutLifecycle
{
    readonly CancellationTokenSource _aborted = new();

    /// <param name="timeout">Seconds before the player may give up.</param>
    public TimeoutScreenModel(int timeout)
    {
        Layer = UILayer.Overlay;
        Timeout = timeout;
    }

    public int Timeout { get; }
    public LocalizationText AwaitText { get; set; }

    /// <summary>The text shown once the player may give up.</summary>
    public LocalizationText AbortText { get; set; }

    internal Completion Finished { get; } = new();

    CancellationToken ITimeoutLifecycle.CancellationToken => _aborted.Token;

    public void Cancel() => _aborted.Cancel();

    /// <summary>Ends the wait and closes the screen.</summary>
    void IDisposable.Dispose() => Finished.TrySet();

    protected override void OnDispose() => Finished.TryCancel();
}

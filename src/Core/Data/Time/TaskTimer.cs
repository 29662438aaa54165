namespace Core.Data;

/// <summary>A cancellable delay in game time.</summary>
public sealed class TaskTimer(float duration) : IDisposable
{
    readonly CancellationTokenSource _own = new();

    /// <summary>Waits for the duration. Is cancelled by <paramref name="ct"/> or by any earlier or later Cancel.</summary>
    public async Task Start(CancellationToken ct = default)
    {
        using var either = CancellationTokenSource.CreateLinkedTokenSource(_own.Token, ct);
        await Running<GameClock>.Service.Loop.Delay(duration, either.Token);
    }

    public void Cancel() => _own.Cancel();

    public void Dispose() => _own.Dispose();
}

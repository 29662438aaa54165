namespace Core.Data;

/// <summary>A cancellable delay in game time.</summary>
public sealed class TaskTimer(float duration) : IDisposable
{
    readonly CancellationTokenSource _own = new();

    /// <summary>Waits for the duration, unless <paramref name="ct"/> or the timer is or gets cancelled.</summary>
    public async Task Start(CancellationToken ct = default)
    {
        using var either = CancellationTokenSource.CreateLinkedTokenSource(_own.Token, ct);
        await Running<GameClock>.Service.Loop.Delay(duration, either.Token);
    }

    public void Cancel() => _own.Cancel();

    public void Dispose() => _own.Dispose();
}

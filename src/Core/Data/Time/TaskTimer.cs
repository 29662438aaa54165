namespace Core.Data;

/// <summary>One wait in game time that its owner may call off.</summary>
public sealed class TaskTimer(float duration) : IDisposable
{
    readonly CancellationTokenSource _own = new();

    /// <summary>Ends as cancelled when <paramref name="ct"/> is, or the timer, be it before the start.</summary>
    public async Task Start(CancellationToken ct = default)
    {
        using var either = CancellationTokenSource.CreateLinkedTokenSource(_own.Token, ct);
        await Running<GameClock>.Service.Loop.Delay(duration, either.Token);
    }

    public void Cancel() => _own.Cancel();

    public void Dispose() => _own.Dispose();
}

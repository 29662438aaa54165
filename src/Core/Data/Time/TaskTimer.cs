namespace Core.Data;

/// <summary>A cancellable delay in game time.</summary>
public sealed class TaskTimer : IDisposable
{
    readonly float _duration;
    readonly CancellationToken _token;
    CancellationTokenSource? _source = new();

    public TaskTimer(float duration)
    {
        _duration = duration;
        _token = _source.Token;
    }

    /// <summary>Waits for the duration, unless <paramref name="ct"/> or the timer is or gets cancelled.</summary>
    public async Task Start(CancellationToken ct = default)
    {
        using var either = CancellationTokenSource.CreateLinkedTokenSource(_token, ct);
        await Running<GameClock>.Service.Loop.Delay(_duration, either.Token);
    }

    /// <summary>Cancels the running wait and all later ones. Does nothing after <see cref="Dispose"/>.</summary>
    public void Cancel()
    {
        _source?.Cancel();
        Dispose();
    }

    public void Dispose()
    {
        _source?.Dispose();
        _source = null;
    }
}

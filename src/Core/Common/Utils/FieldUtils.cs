namespace Core.Common;

/// <summary>Helpers for fields that hold a cancellation source.</summary>
public static class CancellationUtil
{
    public static void CancelAndDispose(ref CancellationTokenSource? source)
    {
        source?.Cancel();
        source?.Dispose(); // a callback of the cancellation may have replaced it
        source = null;
    }

    public static void CancelAndRenew(ref CancellationTokenSource? source)
    {
        CancelAndDispose(ref source);
        source = new();
    }
}

/// <summary>
/// Helpers for fields that hold a completion source. The field is cleared first, so continuations may set it
/// again.
/// </summary>
public static class CompletionSourceUtil
{
    public static void SafeSetResult(ref TaskCompletionSource? source) =>
        Interlocked.Exchange(ref source, null)?.TrySetResult();

    public static void SafeSetResult<T>(ref TaskCompletionSource<T>? source, T result) =>
        Interlocked.Exchange(ref source, null)?.TrySetResult(result);

    public static void SafeCancel(ref TaskCompletionSource? source) =>
        Interlocked.Exchange(ref source, null)?.TrySetCanceled();

    public static void SetResultAndRenew(ref TaskCompletionSource? source)
    {
        source?.TrySetResult();
        source = new();
    }
}

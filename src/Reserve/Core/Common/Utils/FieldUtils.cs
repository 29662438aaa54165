namespace Core.Common;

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

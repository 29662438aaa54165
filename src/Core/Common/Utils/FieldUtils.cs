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

namespace Engine.Testing;

public static class Allocations
{
    /// <summary>
    /// Bytes that some work takes each time it is done. The least of several runs counts: now and then the runtime takes memory for
    /// itself, when code has become hot.
    /// </summary>
    public static long Of(Action work)
    {
        var least = long.MaxValue;
        for (var run = 0; run < 5 && least > 0; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}

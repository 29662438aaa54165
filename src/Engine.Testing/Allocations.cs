namespace Engine.Testing;

public static class Allocations
{
    /// <summary>
    /// Returns the bytes that an action allocates. Takes the minimum of several runs, because the runtime allocates
    /// when it recompiles hot code.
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

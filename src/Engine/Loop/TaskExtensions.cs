namespace Engine;

public static class TaskExtensions
{
    /// <summary>For flows nobody awaits: runs at once to the first real wait, logs a failure, drops a cancellation.</summary>
    public static async void Forget(this Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException) { }
        catch (Exception why)
        {
            Log.Error($"[Task] {why.Message}", why);
        }
    }
}

namespace Engine;

public static class TaskExtensions
{
    /// <summary>Observes a task that is not awaited: logs its failure and ignores cancellation.</summary>
    public static async void Forget(this Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException) { }
        catch (Exception ex)
        {
            Log.Error($"[Task] {ex.Message}", ex);
        }
    }
}

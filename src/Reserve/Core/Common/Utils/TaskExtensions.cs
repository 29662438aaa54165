namespace Core.Common;

public static class TaskExtensions
{
    /// <summary>Runs a callback on the main thread, immediately if called from there.</summary>
    public static Task RunOnMainThread(this Action? callback)
    {
        var context = Running<Loop>.Service.Context;
        var done = new TaskCompletionSource();
        if (SynchronizationContext.Current == context)
            Run();
        else
            context.Post(_ => Run(), null);
        return done.Task;

        void Run()
        {
            try
            {
                callback?.Invoke();
                done.SetResult();
            }
            catch (Exception ex)
            {
                done.SetException(ex);
            }
        }
    }
}

namespace Core.Data;

/// <summary>Runs file operations off the main loop, one after the other, in the order they were added.</summary>
public sealed class FileQueue(IPlatform platform)
{
    Task _last = Task.CompletedTask;

    public void Enqueue(Action operation)
    {
        var previous = _last;
        _last = platform.Background(() =>
        {
            previous.Wait();
            Log.Guard(operation);
            return true;
        });
    }

    /// <summary>Blocks until all operations have finished.</summary>
    public void Wait() => _last.Wait();
}

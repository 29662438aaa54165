namespace Engine;

/// <summary>Tasks that wait for a frame, a time or a condition.</summary>
sealed class Waits
{
    readonly List<Entry> _entries = [];

    public int Count => _entries.Count;

    /// <summary>
    /// Returns a task that completes in the first <see cref="Run"/> in which the test is true or <c>null</c>.
    /// </summary>
    public Task Add(Func<bool>? test, CancellationToken ct)
    {
        if (ct.IsCancellationRequested)
            return Task.FromCanceled(ct);
        var entry = new Entry(test);
        if (ct.CanBeCanceled)
            entry.Cancellation = ct.UnsafeRegister(static (e, token) => ((Entry)e!).Done.TrySetCanceled(token), entry);
        _entries.Add(entry);
        return entry.Done.Task;
    }

    /// <summary>Completes the tasks that are due. Tasks added during the call wait for the next call.</summary>
    public void Run()
    {
        if (_entries.Count == 0)
            return;
        var count = _entries.Count;
        for (var i = 0; i < count; i++)
        {
            var entry = _entries[i];
            if (entry.Done.Task.IsCompleted)
                continue;
            try
            {
                if (entry.Test != null && !entry.Test())
                    continue;
                entry.Cancellation.Dispose();
                entry.Done.TrySetResult();
            }
            catch (Exception ex)
            {
                entry.Cancellation.Dispose();
                entry.Done.TrySetException(ex);
            }
        }
        _entries.RemoveAll(static e => e.Done.Task.IsCompleted);
    }

    sealed class Entry(Func<bool>? test)
    {
        public readonly Func<bool>? Test = test;
        public readonly TaskCompletionSource Done = new();
        public CancellationTokenRegistration Cancellation;
    }
}

namespace Core.Data;

/// <summary>Writes batches of documents off the frame's road, each in its order. A document that did not change is left alone.</summary>
sealed class DocumentWriter
{
    readonly Dictionary<string, string> _onDisk = [];
    Task<bool> _batch = Task.FromResult(true);

    public bool IsBusy => !_batch.IsCompleted;

    public void Start(IReadOnlyList<(string Path, string Text)> documents)
    {
        Wait();
        _batch = Running<IPlatform>.Service.Background(() => Write(documents));
    }

    /// <summary>Whether all of the last batch is in place.</summary>
    public bool Wait() => _batch.GetAwaiter().GetResult();

    /// <summary>Somebody else may have touched the files.</summary>
    public void Forget()
    {
        Wait();
        _onDisk.Clear();
    }

    bool Write(IReadOnlyList<(string Path, string Text)> documents)
    {
        var done = true;
        foreach (var (path, text) in documents)
        {
            if (_onDisk.GetValueOrDefault(path) == text) continue;
            if (Persistence.Save(path, text)) _onDisk[path] = text;
            else done = false;
        }
        return done;
    }
}

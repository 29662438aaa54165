namespace Core.Data;

/// <summary>
/// Writes batches of documents in order on a background thread, skipping unchanged ones. After a failure the owner
/// must submit all documents again once the retry delay has passed.
/// </summary>
sealed class DocumentWriter
{
    const double RetryDelay = 5;

    readonly Dictionary<string, string[]> _onDisk = [];
    Task<bool> _batch = Task.FromResult(true);
    double _started;

    static double Now => Running<GameClock>.Service.Loop.Frame.RealTime;

    /// <summary>Whether the last batch has finished and, if it failed, the retry delay has passed.</summary>
    public bool IsReady => _batch.IsCompleted && (!HasFailed || Now >= _started + RetryDelay);

    public bool HasFailed => _batch.IsCompleted && !_batch.Result;

    public void Start(IReadOnlyList<Document> documents)
    {
        Wait();
        _started = Now;
        _batch = Running<IPlatform>.Service.Background(() => Write(documents));
    }

    /// <summary>Waits for the last batch and returns whether all of it was written.</summary>
    public bool Wait() => _batch.GetAwaiter().GetResult();

    /// <summary>Discards what is known about the files, so that the next batch writes all of them.</summary>
    public void InvalidateCache()
    {
        Wait();
        _onDisk.Clear();
    }

    bool Write(IReadOnlyList<Document> documents)
    {
        var done = true;
        foreach (var (path, pieces) in documents)
        {
            if (_onDisk.TryGetValue(path, out var known) && known.SequenceEqual(pieces))
                continue;
            if (Persistence.Save(path, pieces))
                _onDisk[path] = pieces;
            else
                done = false;
        }
        return done;
    }
}

/// <summary>A file path and the text to write to it.</summary>
readonly record struct Document(string Path, params string[] Pieces);

namespace Core.Data;

/// <summary>
/// Writes batches of documents while frames go on, each in its order. A document that did not change is left alone. After a failure
/// there is a pause, then the owner has to give everything again.
/// </summary>
sealed class DocumentWriter
{
    const double Pause = 5;

    readonly Dictionary<string, string[]> _onDisk = [];
    Task<bool> _batch = Task.FromResult(true);
    double _started;

    static double Now => Running<GameClock>.Service.Loop.Frame.RealTime;

    /// <summary>Whether a new batch would neither wait for the last one nor meet the same failure at once.</summary>
    public bool IsReady => _batch.IsCompleted && (!HasFailed || Now >= _started + Pause);

    public bool HasFailed => _batch.IsCompleted && !_batch.Result;

    public void Start(IReadOnlyList<Document> documents)
    {
        Wait();
        _started = Now;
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

/// <summary>A file and the text it is to hold.</summary>
readonly record struct Document(string Path, params string[] Pieces);

namespace Core.Data;

/// <summary>
/// Writes batches of documents off the frame's road, each in its order. A document that did not change is left alone. After a failure
/// there is a pause, then the owner has to give everything again.
/// </summary>
sealed class DocumentWriter
{
    const double Pause = 5;

    readonly Dictionary<string, string> _onDisk = [];
    Task<bool> _batch = Task.FromResult(true);
    double _started;

    static double Now => Running<GameClock>.Service.Loop.Frame.RealTime;

    /// <summary>Whether a new batch would neither wait for the last one nor meet the same failure at once.</summary>
    public bool IsReady => _batch.IsCompleted && (!HasFailed || Now >= _started + Pause);

    public bool HasFailed => _batch.IsCompleted && !_batch.Result;

    public void Start(IReadOnlyList<(string Path, string Text)> documents)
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

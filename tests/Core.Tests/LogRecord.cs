namespace Core.Tests;

/// <summary>What the log said meanwhile. Errors nobody asked for fail the test.</summary>
sealed class LogRecord : IDisposable
{
    readonly List<(LogLevel Level, string Text)> _lines = [];

    public LogRecord() => Log.Written += Write;

    public IEnumerable<string> Lines => _lines.Select(l => l.Text);

    /// <summary>Hands out the errors so far and forgets them.</summary>
    public List<string> TakeErrors()
    {
        var errors = _lines.Where(l => l.Level == LogLevel.Error).Select(l => l.Text).ToList();
        _lines.RemoveAll(l => l.Level == LogLevel.Error);
        return errors;
    }

    public void Dispose()
    {
        Log.Written -= Write;
        if (TakeErrors() is { Count: > 0 } errors) throw new InvalidOperationException("Logged errors:\n" + string.Join('\n', errors));
    }

    void Write(LogLevel level, string text, Exception? why) => _lines.Add((level, text));
}

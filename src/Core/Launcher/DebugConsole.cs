using Engine.Graphics;

namespace Core.Launcher;

/// <summary>Keeps the latest log lines and shows them over the game on F12, in debug and admin builds.</summary>
public sealed class DebugConsole : IDisposable
{
    public const int Capacity = 1000;

    readonly Queue<Entry> _entries = new();
    readonly Canvas _canvas;
    readonly Input _input;
    readonly IPlatform _platform;
    DebugConsoleView? _view;

    public DebugConsole(Canvas canvas, Input input, IPlatform platform)
    {
        _canvas = canvas;
        _input = input;
        _platform = platform;
        Log.Written += Record;
        input.GlobalKeyDown += OnKey;
    }

    /// <summary>A log line, with the exception that came with it.</summary>
    public sealed record Entry(LogLevel Level, string Text, Exception? Exception)
    {
        public override string ToString() => Exception == null ? $"{Level} {Text}" : $"{Level} {Text}\n{Exception}";
    }

    public bool IsOpen => _view is { IsDestroyed: false };

    /// <summary>Incremented whenever the lines change.</summary>
    internal int Version { get; private set; }

    /// <summary>Returns the lines of at least this level that contain the text, oldest first.</summary>
    public List<Entry> Find(LogLevel level = LogLevel.Info, string text = "")
    {
        lock (_entries)
            return
            [
                .. _entries.Where(e => e.Level >= level && e.Text.Contains(text, StringComparison.OrdinalIgnoreCase)),
            ];
    }

    public void Toggle()
    {
        if (IsOpen)
        {
            _view!.Object.Destroy();
            return;
        }
        _view = new(this, _input, _platform);
        _canvas.Add(_view);
    }

    public void Clear()
    {
        lock (_entries)
        {
            _entries.Clear();
            Version++;
        }
    }

    public void Dispose()
    {
        Log.Written -= Record;
        _input.GlobalKeyDown -= OnKey;
    }

    // Lines are also logged from worker threads.
    void Record(LogLevel level, string text, Exception? exception)
    {
        lock (_entries)
        {
            if (_entries.Count == Capacity)
                _entries.Dequeue();
            _entries.Enqueue(new(level, text, exception));
            Version++;
        }
    }

    void OnKey(KeyEvent e)
    {
        if (e is { Key: Key.F12, IsRepeat: false })
            Toggle();
    }
}

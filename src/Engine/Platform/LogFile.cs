using System.Globalization;

namespace Engine;

/// <summary>Writes the log to one file per run, and keeps the newest ten files.</summary>
public sealed class LogFile : IDisposable
{
    const int MaxFiles = 10;

    readonly IClock _clock;
    readonly StreamWriter? _file;

    public LogFile(string folder, IClock clock)
    {
        _clock = clock;
        FilePath = Path.Combine(folder, Now("yyyy-MM-dd_HH.mm.ss") + ".log");
        try
        {
            Directory.CreateDirectory(folder);
            foreach (
                var old in Directory.GetFiles(folder, "*.log").Order(StringComparer.Ordinal).SkipLast(MaxFiles - 1)
            )
                File.Delete(old);
            _file = new(new FileStream(FilePath, FileMode.Append, FileAccess.Write, FileShare.ReadWrite))
            {
                AutoFlush = true,
            };
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"No log file: {ex.Message}");
        }
        Log.Written += Write;
    }

    public string FilePath { get; }

    public void Dispose()
    {
        Log.Written -= Write;
        _file?.Dispose();
    }

    void Write(LogLevel level, string text, Exception? ex)
    {
        var line = ex == null ? $"{level} {text}" : $"{level} {text}\n{ex}";
        if (level != LogLevel.Info)
            Console.Error.WriteLine(line);
        if (_file == null)
            return;
        lock (_file)
            _file.WriteLine($"{Now("HH:mm:ss.fff")} {line}");
    }

    string Now(string format) => _clock.UtcNow.ToLocalTime().ToString(format, CultureInfo.InvariantCulture);
}

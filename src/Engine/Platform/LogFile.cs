using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// Writes the log to one file per run, and keeps the newest ten files. A file that cannot be written is given up.
/// </summary>
public sealed class LogFile : IDisposable
{
    const int MaxFiles = 10;

    readonly IClock _clock;
    readonly Lock _lock = new();
    FileStream? _file;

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
            _file = new(FilePath, FileMode.Append, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            WriteToConsole($"No log file: {ex.Message}");
        }
        Log.Written += Write;
    }

    public string FilePath { get; }

    public void Dispose()
    {
        Log.Written -= Write;
        lock (_lock)
            Close();
    }

    static void WriteToConsole(string line)
    {
        try
        {
            Console.Error.WriteLine(line);
        }
        catch (IOException) { } // The console may be redirected to the full disk.
    }

    void Write(LogLevel level, string text, Exception? ex)
    {
        var line = ex == null ? $"{level} {text}" : $"{level} {text}\n{ex}";
        if (level != LogLevel.Info)
            WriteToConsole(line);
        lock (_lock)
        {
            try
            {
                _file?.Write(Encoding.UTF8.GetBytes($"{Now("HH:mm:ss.fff")} {line}\n"));
            }
            catch (IOException failure)
            {
                WriteToConsole($"The log file is given up: {failure.Message}");
                Close();
            }
        }
    }

    void Close()
    {
        _file?.Dispose();
        _file = null;
    }

    string Now(string format) => _clock.UtcNow.ToLocalTime().ToString(format, CultureInfo.InvariantCulture);
}

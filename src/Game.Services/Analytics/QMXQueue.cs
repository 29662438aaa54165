using System.Text;

namespace Game.Services.Analytics;

/// <summary>
/// The lines that the collector has not acknowledged, in memory and in numbered files. File 0 is being filled; the
/// higher a file's number, the older its lines.
/// </summary>
sealed class QMXQueue(IPlatform platform, FileQueue files)
{
    public const string QMX_QUEUE = "Queue.{0}.txt";
    public const int BATCH_SIZE = 2000;
    public const int BATCH_COUNT = 5;

    readonly List<string> _lines = [];

    /// <summary>The number of lines in each file, by file number.</summary>
    readonly List<int> _fileLengths = [0];

    /// <summary>The number of leading lines that are part of the running upload.</summary>
    int _sending;
    bool _hasReportedFailure;

    /// <summary>Set when the files may differ from <see cref="_fileLengths"/> and must be written again.</summary>
    volatile bool _needsRewrite;

    public int Count => _lines.Count;
    public IReadOnlyList<string> Lines => _lines;

    public void Add(string line) => _lines.Add(line);

    /// <summary>Reads the files of earlier runs, skipping lines that are damaged or were cut off by a kill.</summary>
    public void Load()
    {
        try
        {
            _fileLengths.Clear();
            for (var number = BATCH_COUNT - 1; number >= 0; number--)
                if (number == 0 || _fileLengths.Count > 0 || File.Exists(PathOf(number)))
                    _fileLengths.Insert(0, LoadFile(PathOf(number)));
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[QMX] Service: load cache exception ({ex.GetType()}) - {ex.Message}", ex);
            _lines.Clear();
            _fileLengths.Clear();
            _fileLengths.Add(0);
        }
    }

    /// <summary>Returns all lines for an upload. They stay queued until <see cref="Acknowledge"/>.</summary>
    public string[] BeginUpload()
    {
        _sending = _lines.Count;
        return [.. _lines];
    }

    /// <summary>Removes the uploaded lines. The next <see cref="Persist"/> removes them from the files.</summary>
    public void Acknowledge() => RemoveFirst(_sending);

    /// <summary>Removes all lines. The next <see cref="Persist"/> removes them from the files.</summary>
    public void Clear() => RemoveFirst(_lines.Count);

    /// <summary>Starts writing the lines that are not in a file yet.</summary>
    public void Persist()
    {
        if (_needsRewrite)
            Rewrite();
        for (var written = _fileLengths.Sum(); written < _lines.Count; written = _fileLengths.Sum())
        {
            var count = Math.Clamp(BATCH_SIZE - _fileLengths[0], 0, _lines.Count - written);
            var lines = _lines.GetRange(written, count);
            Write("persist", () => platform.AppendFile(PathOf(0), TextOf(lines)));
            _fileLengths[0] += count;
            if (_fileLengths[0] >= BATCH_SIZE)
                Rotate();
        }
    }

    /// <summary>Queues a file operation. Only the first failure of the run is logged.</summary>
    public void Write(string step, Action operation) =>
        files.Enqueue(() =>
        {
            try
            {
                operation();
            }
            catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
            {
                _needsRewrite = true;
                if (!_hasReportedFailure)
                    Log.Error($"[QMX] Service: {step} exception ({ex.GetType()}) - {ex.Message}", ex);
                _hasReportedFailure = true;
            }
        });

    static string PathOf(int number) => Path.Combine(Persistence.PATH, string.Format(QMX_QUEUE, number));

    static string TextOf(IEnumerable<string> lines) => string.Concat(lines.Select(line => line + '\n'));

    int LoadFile(string path)
    {
        if (!File.Exists(path))
            return 0;
        var pieces = File.ReadAllText(path).Split('\n');
        var lines = Array.FindAll(pieces[..^1], line =>
            line.StartsWith(QMXObject.QMX_GLOBAL_SEED, StringComparison.Ordinal)
        );
        if (lines.Length < pieces.Length - 1 || pieces[^1] != "")
        {
            Log.Warning($"[QMX] Service: skipped damaged lines in {Path.GetFileName(path)}");
            _needsRewrite = true;
        }
        _lines.AddRange(lines);
        return lines.Length;
    }

    void RemoveFirst(int count)
    {
        _lines.RemoveRange(0, count);
        _sending = 0;
        _needsRewrite = true;
    }

    /// <summary>Replaces all files. Each is replaced atomically, so a failure or a kill loses no saved line.</summary>
    void Rewrite()
    {
        _needsRewrite = false;
        while (_lines.Count >= BATCH_SIZE * BATCH_COUNT)
            DropOldest(BATCH_SIZE);
        var batches = _lines.Chunk(BATCH_SIZE).Reverse().ToList();
        if (_lines.Count % BATCH_SIZE == 0)
            batches.Insert(0, []);
        _fileLengths.Clear();
        _fileLengths.AddRange(batches.Select(batch => batch.Length));
        Write("persist", () =>
        {
            for (var number = batches.Count - 1; number >= 0; number--)
                platform.WriteFile(PathOf(number), Encoding.UTF8.GetBytes(TextOf(batches[number])));
        });
        Write("clear cache", () =>
        {
            for (var number = BATCH_COUNT - 1; number >= batches.Count && !_needsRewrite; number--)
                File.Delete(PathOf(number));
        });
    }

    void DropOldest(int count)
    {
        _lines.RemoveRange(0, count);
        _sending = Math.Max(0, _sending - count);
        Log.Warning("[QMX] Service: queue limit exceeded!");
    }

    void Rotate()
    {
        _fileLengths.Insert(0, 0);
        if (_fileLengths.Count > BATCH_COUNT)
        {
            DropOldest(_fileLengths[BATCH_COUNT]);
            _fileLengths.RemoveAt(BATCH_COUNT);
        }
        var oldest = _fileLengths.Count - 1;
        Log.Warning($"[QMX] Service: queue rotation for {oldest + 1} batches!");
        Write("persist", () =>
        {
            for (var number = oldest; number > 0; number--)
                if (File.Exists(PathOf(number - 1)))
                    File.Move(PathOf(number - 1), PathOf(number), overwrite: true);
        });
    }
}

using System.Globalization;
using System.Text;

namespace Game.Services.Analytics;

/// <summary>
/// Numbers analytics lines, saves them and uploads them to the collector. Delivery is at least once. After a failed
/// upload nothing is sent until the next session. Main loop only; the files are written in the background.
/// </summary>
sealed class QMXService : IDisposable
{
    public const string QMX_OBJECT = "QMX.json";
    public const string QMX_BACKUP = "QMX-Backup.json";

    const string PairSeparator = "#is#";
    const string BackupAppName = "zqv";
    const float SaveDelay = 1;
    const float UploadInterval = 2;

    readonly IPlatform _platform;
    readonly Random _random;
    readonly FileQueue _files;
    readonly QMXQueue _queue;
    readonly QMXObject _object;
    readonly StringBuilder _line = new();
    readonly CancellationTokenSource _disposal = new();
    QMXClient _client;
    Status _status;
    string? _backup;
    float? _untilSave;
    float _untilUpload;

    public QMXService(QMXClient client, IPlatform platform, Random random)
    {
        _client = client;
        _platform = platform;
        _random = random;
        _files = new(platform);
        _queue = new(platform, _files);
        _object = LoadCounters() ?? new() { GlobalSeed = random.Next() };
        SetTag("qmx.global_seed", _object.GlobalSeed);
        SetTag("qmx.action_id", _object.ActionID);
        _queue.Load();
        Log.Info($"[QMX] Service: initialized with {_queue.Count} cached events");
        UpdateSession();
        _backup = Persistence.Load(QMX_BACKUP);
        SendBackup().Forget();
    }

    enum Status
    {
        Waiting,
        Process,
        Suspend,
    }

    public void Send(Properties pairs)
    {
        _line.Clear();
        AppendCounter(QMXObject.QMX_GLOBAL_SEED, _object.GlobalSeed);
        AppendCounter(QMXObject.QMX_SESSION_SEED, _object.SessionSeed);
        AppendCounter(QMXObject.QMX_SESSION_ID, _object.SessionID);
        AppendCounter(QMXObject.QMX_ACTION_ID, _object.ActionID);
        foreach (var (key, value) in pairs)
            _line.Append(Sanitize(key)).Append('=').Append(Sanitize(value)).Append(PairSeparator);
        _queue.Add(_line.ToString(0, _line.Length - PairSeparator.Length));
        _object.ActionID++;
        SetTag("qmx.action_id", _object.ActionID);
        _untilSave ??= SaveDelay;
    }

    /// <summary>Starts a new analytics session and resumes uploading if it was suspended.</summary>
    public void UpdateSession()
    {
        if (_status == Status.Suspend)
            _status = Status.Waiting;
        _object.SessionSeed = _random.Next();
        _object.SessionID++;
        SetTag("qmx.session_seed", _object.SessionSeed);
        SetTag("qmx.session_id", _object.SessionID);
        _untilSave ??= SaveDelay;
    }

    /// <summary>Moves the unacknowledged lines to a backup under the old user's id, and continues as another user.</summary>
    public void Reinitialize(string userID)
    {
        if (_queue.Count > 0)
        {
            var backup = Json.Serialize(_client.Form(BackupAppName, _queue.Lines));
            _backup = backup;
            _queue.Write("save backup", () => WriteFile(QMX_BACKUP, backup));
        }
        _queue.Clear();
        SendBackup().Forget();
        _client = _client with { UserID = userID };
        Log.Info($"[QMX] Service: re-initialized with {_queue.Count} cached events");
        UpdateSession();
        PersistNow(); // The old user's lines must be gone from the queue files before the profile changes.
    }

    public void Tick(float dt)
    {
        _untilSave -= dt;
        if (_untilSave <= 0)
            Persist();
        if (_status == Status.Process)
            return;
        _untilUpload -= dt;
        if (_untilUpload > 0)
            return;
        _untilUpload = UploadInterval;
        if (_status == Status.Waiting && _queue.Count > 0)
            Upload().Forget();
    }

    public void PersistNow()
    {
        Persist();
        WaitForFiles();
    }

    public void WaitForFiles() => _files.Wait();

    public void Dispose()
    {
        _disposal.Cancel();
        WaitForFiles();
    }

    /// <summary>Replaces what would split a line or a pair with a blank.</summary>
    static string Sanitize(string text)
    {
        if (text.AsSpan().IndexOfAny('#', '\n', '\r') < 0)
            return text;
        text = text.ReplaceLineEndings(" ").Replace(PairSeparator, " ").Replace(QMXClient.LineSeparator, " ");

        // These endings would form a separator with the "#" of the separator that follows.
        return text.EndsWith("#is", StringComparison.Ordinal) || text.EndsWith("#os", StringComparison.Ordinal)
            ? text + ' '
            : text;
    }

    static QMXObject? LoadCounters()
    {
        try
        {
            return Json.Deserialize<QMXObject>(Persistence.Load(QMX_OBJECT) ?? "");
        }
        catch (Newtonsoft.Json.JsonException ex)
        {
            Log.Warning($"[QMX] Service: {QMX_OBJECT} is damaged: {ex.Reason()}");
            return null;
        }
    }

    static void SetTag(string tag, int value) =>
        DiagnosticsAPI.SetTag(tag, value.ToString(CultureInfo.InvariantCulture));

    void AppendCounter(string key, int value) =>
        _line.Append(CultureInfo.InvariantCulture, $"{key}={value}{PairSeparator}");

    void Persist()
    {
        _untilSave = null;
        var counters = Json.Serialize(_object);
        _queue.Write("persist", () => WriteFile(QMX_OBJECT, counters));
        _queue.Persist();
    }

    void WriteFile(string name, string text) =>
        _platform.WriteFile(Path.Combine(Persistence.PATH, name), Encoding.UTF8.GetBytes(text));

    async Task Upload()
    {
        _status = Status.Process;
        var client = _client;
        var lines = _queue.BeginUpload();
        Persist();
        var form = await _platform.Background(() => client.Encode(lines));
        var response = await client.Post(form, _disposal.Token);
        _disposal.Token.ThrowIfCancellationRequested();
        if (response.Result != RequestResult.Success)
        {
            _status = Status.Suspend;
            Log.Warning($"[QMX] Service: request failure - {response.Error}");
            return;
        }
        _status = Status.Waiting;
        _queue.Acknowledge();
        Persist();
    }

    async Task SendBackup()
    {
        var backup = _backup;
        if (string.IsNullOrWhiteSpace(backup))
            return;
        try
        {
            var form = await _platform.Background(() => QMXClient.Encode(Json.Deserialize<Properties>(backup) ?? []));
            var response = await _client.Post(form, _disposal.Token);

            // Another switch of users may have replaced the file meanwhile.
            if (response.Result == RequestResult.Success && _backup == backup && !_disposal.IsCancellationRequested)
                _files.Enqueue(() => Persistence.Delete(QMX_BACKUP));
        }
        catch (Exception ex) when (ex is Newtonsoft.Json.JsonException or UriFormatException)
        {
            Log.Error($"[QMX] Service: send backup exception ({ex.GetType()}) - {ex.Message}", ex);
            if (ex is not UriFormatException && Persistence.Exists(Persistence.KeepAside(QMX_BACKUP)))
                Persistence.Delete(QMX_BACKUP);
        }
    }
}

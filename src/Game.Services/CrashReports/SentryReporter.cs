using Sentry;

namespace Game.Services.CrashReports;

/// <summary>Sends every logged error as a report. Reports wait in the save folder until they can be sent.</summary>
sealed class SentryReporter : ICrashReporter, IDisposable
{
    static readonly TimeSpan FlushTimeout = TimeSpan.FromSeconds(2);

    readonly IDisposable _sdk;

    public SentryReporter(string address, GameSentryOptionConfiguration configuration)
    {
        var options = new SentryOptions
        {
            Dsn = address,
            IsGlobalModeEnabled = true,
            CacheDirectoryPath = Persistence.PATH, // The reporter makes its "Sentry" folder in it.
            InitCacheFlushTimeout = TimeSpan.Zero,
            ShutdownTimeout = FlushTimeout,
            AutoSessionTracking = false,
            CaptureFailedRequests = false,
        };

        // The game logs these itself, so they would be reported twice.
        options.DisableAppDomainUnhandledExceptionCapture();
        configuration.Configure(options);
        _sdk = SentrySdk.Init(options);
        SentrySdk.ConfigureScope(scope => scope.User = new() { Id = Device.UserID });
        Log.Written += OnLogWritten;
    }

    public IScope StartScope(string name, string operation, string? description = null) =>
        new SpanScope(SentrySdk.StartTransaction(name, operation, description));

    public void SetTag(string tag, string value) => SentrySdk.SetTag(tag, value);

    public void SetTags(IReadOnlyDictionary<string, string> tags) =>
        SentrySdk.ConfigureScope(scope => scope.SetTags(tags));

    public void RemoveTags(IEnumerable<string> tags)
    {
        foreach (var tag in tags)
            SentrySdk.UnsetTag(tag);
    }

    public void AddBreadcrumb(
        string message,
        string? category = null,
        string? type = null,
        IReadOnlyDictionary<string, string>? data = null
    ) => SentrySdk.AddBreadcrumb(message, category, type, data?.ToDictionary());

    public void AddContext<T>(T context)
        where T : IScopeContext
    {
        // A snapshot by the game's own rules: the reporter serializes later, on another thread.
        var snapshot = System.Text.Json.JsonSerializer.Deserialize<System.Text.Json.JsonElement>(
            Json.Serialize(context)
        );
        SentrySdk.ConfigureScope(scope => scope.Contexts[context.GetID()] = snapshot);
    }

    public void CaptureMessage(string message) => SentrySdk.CaptureMessage(message);

    public void Dispose()
    {
        Log.Written -= OnLogWritten;
        _sdk.Dispose();
    }

    static void OnLogWritten(LogLevel level, string text, Exception? ex)
    {
        if (level != LogLevel.Error)
            return;
        var isCrash = text.StartsWith("[Crash]", StringComparison.Ordinal);
        SentrySdk.CaptureEvent(new(ex) { Message = text, Level = isCrash ? SentryLevel.Fatal : SentryLevel.Error });
        if (isCrash)
            SentrySdk.Flush(FlushTimeout); // The process ends without teardown.
    }

    sealed class SpanScope(ISpan span) : IScope
    {
        public IScope StartChild(string operation) => new SpanScope(span.StartChild(operation));

        public void Dispose() => span.Finish();
    }
}

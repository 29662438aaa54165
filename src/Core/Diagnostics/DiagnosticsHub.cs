namespace Core.Diagnostics;

/// <summary>A service that receives crash and performance reports.</summary>
public interface ICrashReporter : IDiagnostics
{
    /// <summary>Sends a report at the information level.</summary>
    void CaptureMessage(string message);
}

/// <summary>
/// Passes diagnostics to the log and, once one is attached, to a crash reporter. The reporter can start only after
/// the player's consent, so tags and contexts are remembered for it.
/// </summary>
public sealed class DiagnosticsHub : ICrashReporter
{
    readonly Dictionary<string, string> _tags = [];
    readonly Dictionary<string, IScopeContext> _contexts = [];
    ICrashReporter? _reporter;

    static LogDiagnostics LogFile => LogDiagnostics.INSTANCE;

    public void Attach(ICrashReporter reporter)
    {
        _reporter = reporter;
        reporter.SetTags(_tags);
        foreach (var context in _contexts.Values)
            reporter.AddContext(context);
    }

    public IScope StartScope(string name, string operation, string? description = null)
    {
        var logged = LogFile.StartScope(name, operation, description);
        return _reporter == null ? logged : new ScopePair(logged, _reporter.StartScope(name, operation, description));
    }

    public void SetTag(string tag, string value)
    {
        _tags[tag] = value;
        LogFile.SetTag(tag, value);
        _reporter?.SetTag(tag, value);
    }

    public void SetTags(IReadOnlyDictionary<string, string> tags)
    {
        foreach (var (tag, value) in tags)
            _tags[tag] = value;
        LogFile.SetTags(tags);
        _reporter?.SetTags(tags);
    }

    public void RemoveTags(IEnumerable<string> tags)
    {
        var names = tags.ToList();
        names.ForEach(name => _tags.Remove(name));
        LogFile.RemoveTags(names);
        _reporter?.RemoveTags(names);
    }

    public void AddBreadcrumb(
        string message,
        string? category = null,
        string? type = null,
        IReadOnlyDictionary<string, string>? data = null
    )
    {
        LogFile.AddBreadcrumb(message, category, type, data);
        _reporter?.AddBreadcrumb(message, category, type, data);
    }

    public void AddContext<T>(T context)
        where T : IScopeContext
    {
        _contexts[context.GetID()] = context;
        LogFile.AddContext(context);
        _reporter?.AddContext(context);
    }

    public void CaptureMessage(string message)
    {
        Log.Info($"[Diagnostics] {message}");
        _reporter?.CaptureMessage(message);
    }

    sealed class ScopePair(IScope first, IScope second) : IScope
    {
        public IScope StartChild(string operation) =>
            new ScopePair(first.StartChild(operation), second.StartChild(operation));

        public void Dispose()
        {
            first.Dispose();
            second.Dispose();
        }
    }
}

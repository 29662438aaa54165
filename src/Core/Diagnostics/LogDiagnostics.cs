using System.Diagnostics;

namespace Core.Diagnostics;

/// <summary>Writes tags, breadcrumbs and spans to the log, where they give context to later errors.</summary>
public sealed class LogDiagnostics : IDiagnostics
{
    public static readonly LogDiagnostics INSTANCE = new();

    public IScope StartScope(string name, string operation, string? description = null) =>
        new Span($"{name}, {operation}", isRoot: true);

    public void SetTag(string tag, string value)
    {
        if (IsLogged(tag))
            Write($"{tag} = {value}");
    }

    public void SetTags(IReadOnlyDictionary<string, string> tags)
    {
        if (tags.Keys.Any(IsLogged))
            Write(string.Join(", ", tags.Select(tag => $"{tag.Key} = {tag.Value}")));
    }

    public void RemoveTags(IEnumerable<string> tags)
    {
        if (tags.Any(IsLogged))
            Write($"{string.Join(", ", tags)} removed");
    }

    public void AddBreadcrumb(
        string message,
        string? category = null,
        string? type = null,
        IReadOnlyDictionary<string, string>? data = null
    ) =>
        Write(
            $"{category ?? type ?? "note"}: {message}{string.Concat(data?.Select(d => $", {d.Key} {d.Value}") ?? [])}"
        );

    public void AddContext<T>(T context)
        where T : IScopeContext => Write($"{context.GetID()}: {Json.Serialize(context)}");

    // The analytics counters and the steps of content loading change too often and would flood the log.
    static bool IsLogged(string tag) =>
        !tag.StartsWith("qmx.", StringComparison.Ordinal) && !tag.StartsWith("content.", StringComparison.Ordinal);

    static void Write(string text) => Log.Info($"[Diagnostics] {text}");

    /// <summary>A span. The whole tree is logged as one line when its root ends.</summary>
    sealed class Span(string name, bool isRoot = false) : IScope
    {
        readonly Stopwatch _time = Stopwatch.StartNew();
        readonly List<Span> _children = [];

        public IScope StartChild(string operation)
        {
            var child = new Span(operation);
            _children.Add(child);
            return child;
        }

        public void Dispose()
        {
            _time.Stop();
            if (isRoot)
                Write(ToString());
        }

        public override string ToString() =>
            $"{name} {_time.ElapsedMilliseconds}ms{(_children.Count == 0 ? "" : $" ({string.Join(", ", _children)})")}";
    }
}

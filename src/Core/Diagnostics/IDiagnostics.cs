namespace Core.Diagnostics;

/// <summary>Where crash and performance reports go. Whoever opens a span takes that there may be none.</summary>
public interface IDiagnostics
{
    /// <summary>Begins a measured flow.</summary>
    IScope StartScope(string name, string operation, string? description = null);

    /// <summary>Goes with every later report.</summary>
    void SetTag(string tag, string value);
    void SetTags(IReadOnlyDictionary<string, string> tags);
    void RemoveTags(IEnumerable<string> tags);

    /// <summary>Something that happened on the way to a later report.</summary>
    void AddBreadcrumb(
        string message,
        string? category = null,
        string? type = null,
        IReadOnlyDictionary<string, string>? data = null
    );

    /// <summary>Goes with every later report, in place of an earlier one with the same id.</summary>
    void AddContext<T>(T context)
        where T : IScopeContext;
}

/// <summary>One measured span; disposing it ends it.</summary>
public interface IScope : IDisposable
{
    IScope StartChild(string operation);
}

public interface IScopeContext
{
    string GetID();
}

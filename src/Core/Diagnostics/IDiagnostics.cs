namespace Core.Diagnostics;

/// <summary>Receives crash and performance reports.</summary>
public interface IDiagnostics
{
    /// <summary>Starts measuring an operation.</summary>
    IScope StartScope(string name, string operation, string? description = null);

    /// <summary>Attaches a tag to all later reports.</summary>
    void SetTag(string tag, string value);
    void SetTags(IReadOnlyDictionary<string, string> tags);
    void RemoveTags(IEnumerable<string> tags);

    /// <summary>Records an event that is attached to later reports.</summary>
    void AddBreadcrumb(
        string message,
        string? category = null,
        string? type = null,
        IReadOnlyDictionary<string, string>? data = null
    );

    /// <summary>Attaches a context to all later reports, replacing any with the same id.</summary>
    void AddContext<T>(T context)
        where T : IScopeContext;
}

public interface IScopeContext
{
    string GetID();
}

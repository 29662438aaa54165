namespace Core.Diagnostics;

/// <summary>Static access to diagnostics for code without injection. Does nothing until a service is set.</summary>
public static class DiagnosticsAPI
{
    public static IDiagnostics? Diagnostics { get; set; }

    public static IScope? StartScope(string name, string operation, string? description = null) =>
        Diagnostics?.StartScope(name, operation, description);

    public static void SetTag(string tag, string value) => Diagnostics?.SetTag(tag, value);

    public static void SetTags(IReadOnlyDictionary<string, string> tags) => Diagnostics?.SetTags(tags);

    public static void RemoveTags(IEnumerable<string> tags) => Diagnostics?.RemoveTags(tags);

    public static void AddBreadcrumb(
        string message,
        string? category = null,
        string? type = null,
        IReadOnlyDictionary<string, string>? data = null
    ) => Diagnostics?.AddBreadcrumb(message, category, type, data);
}

namespace Core.Data;

/// <summary>The folder that holds the player's files. Paths outside it are rejected.</summary>
public sealed class SaveFolder(string path)
{
    readonly Dictionary<Type, int> _failures = [];

    public string Path { get; } = System.IO.Path.TrimEndingDirectorySeparator(System.IO.Path.GetFullPath(path));

    /// <summary>Returns the full path. Throws if it is outside the folder or is the folder itself.</summary>
    public string Resolve(string relative)
    {
        var full = System.IO.Path.GetFullPath(System.IO.Path.Combine(Path, relative));
        if (
            !full.StartsWith(Path + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal)
            || full.Length == Path.Length + 1
        )
            throw new ArgumentException($"'{relative}' is not inside the save folder");
        return full;
    }

    /// <summary>Counts a failure and returns whether it is the first of its exception type.</summary>
    internal bool IsFirst(Exception ex)
    {
        lock (_failures)
            return (_failures[ex.GetType()] = _failures.GetValueOrDefault(ex.GetType()) + 1) == 1;
    }
}

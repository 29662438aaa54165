namespace Core.Data;

/// <summary>The folder of the running game's own files. Nothing outside of it can be named.</summary>
public sealed class SaveFolder(string path)
{
    readonly Dictionary<Type, int> _failures = [];

    public string Path { get; } = System.IO.Path.TrimEndingDirectorySeparator(System.IO.Path.GetFullPath(path));

    /// <summary>Refuses what leads outside, and an empty name: it would mean the folder itself.</summary>
    public string Resolve(string relative)
    {
        var full = System.IO.Path.GetFullPath(System.IO.Path.Combine(Path, relative));
        if (
            !full.StartsWith(Path + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal)
            || full.Length == Path.Length + 1
        )
            throw new ArgumentException($"'{relative}' is no place in the game's folder");
        return full;
    }

    /// <summary>True for the first failure of its kind; the others are only counted.</summary>
    internal bool IsFirst(Exception why)
    {
        lock (_failures)
            return (_failures[why.GetType()] = _failures.GetValueOrDefault(why.GetType()) + 1) == 1;
    }
}

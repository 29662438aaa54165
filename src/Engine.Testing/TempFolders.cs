namespace Engine.Testing;

/// <summary>Creates temporary folders. Those that their owners do not delete are deleted when the process ends.</summary>
public static class TempFolders
{
    static readonly string Root = Directory.CreateTempSubdirectory("loopline-").FullName;
    static int _count;

    static TempFolders() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => DeleteAll();

    /// <param name="purpose">The start of the folder's name.</param>
    public static string Create(string purpose) =>
        Directory.CreateDirectory(Path.Combine(Root, $"{purpose}-{Interlocked.Increment(ref _count)}")).FullName;

    static void DeleteAll()
    {
        try
        {
            Directory.Delete(Root, recursive: true);
        }
        catch (IOException ex)
        {
            Console.Error.WriteLine($"Could not delete {Root}: {ex.Message}");
        }
    }
}

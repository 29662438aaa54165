namespace Engine;

public static class SafeFile
{
    /// <summary>Whatever happens meanwhile, the file holds either its old content or all of the new one.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        var unfinished = path + ".tmp";
        using (var file = File.Create(unfinished))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(unfinished, path, overwrite: true);
    }
}

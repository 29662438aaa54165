namespace Engine;

public static class SafeFile
{
    /// <summary>Replaces a file atomically: after a crash it holds either the old or the new content.</summary>
    /// <param name="flushToDisk">Waits for the disk, so that the file also survives a power cut.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool flushToDisk = true)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        var temporary = path + ".tmp";
        try
        {
            File.Delete(temporary); // One that another user left can be replaced, but not written.
            using (var file = File.Create(temporary))
            {
                file.Write(content);
                file.Flush(flushToDisk);
            }
            File.Move(temporary, path, overwrite: true);
        }
        catch (IOException) when (File.Exists(temporary))
        {
            File.Delete(temporary); // On a full disk, the partial file would take the last free space.
            throw;
        }
    }
}

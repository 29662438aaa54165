using System.Buffers;
using System.Text;

namespace Core.Data;

/// <summary>
/// Reads and writes whole files in the save folder by relative path. Writes are atomic. File system errors never
/// throw: the first of each type is logged, and the method returns false or null.
/// </summary>
public static class Persistence
{
    static SaveFolder Folder => Running<SaveFolder>.Service;

    public static string PATH => Folder.Path;

    public static bool Exists(string path) => Try(() => File.Exists(Folder.Resolve(path)), false);

    public static bool Save(string path, string text) => Save(path, [text]);

    /// <summary>Replaces a file and returns whether the data was flushed to disk.</summary>
    public static bool Save(string path, byte[] data) => Write(path, data);

    /// <summary>Saves the concatenation of the pieces.</summary>
    internal static bool Save(string path, string[] pieces)
    {
        var mark = Encoding.UTF8.Preamble;
        var bytes = ArrayPool<byte>.Shared.Rent(mark.Length + pieces.Sum(Encoding.UTF8.GetByteCount));
        try
        {
            mark.CopyTo(bytes);
            var length = mark.Length;
            foreach (var piece in pieces)
                length += Encoding.UTF8.GetBytes(piece, bytes.AsSpan(length));
            return Write(path, bytes.AsMemory(0, length));
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(bytes);
        }
    }

    public static Task<bool> SaveAsync(string path, string text, CancellationToken ct = default) =>
        ct.IsCancellationRequested ? Task.FromCanceled<bool>(ct) : Background(() => Save(path, text));

    public static bool Move(string source, string target, bool isOverride = false) =>
        Try(
            () =>
            {
                string from = Folder.Resolve(source),
                    to = Folder.Resolve(target);
                if (!File.Exists(from) || File.Exists(to) && !isOverride)
                    return false;
                File.Move(from, to, isOverride);
                return true;
            },
            false
        );

    public static bool Copy(string source, string target, bool isOverride = false) =>
        Exists(source) && (isOverride || !Exists(target)) && LoadBytes(source) is { } data && Save(target, data);

    public static string? Load(string path) => Read(path, File.ReadAllText);

    public static string[]? LoadLines(string path) => Read(path, File.ReadAllLines);

    public static byte[]? LoadBytes(string path) => Read(path, File.ReadAllBytes);

    public static Task<string?> LoadAsync(string path) => Background(() => Load(path));

    public static Task<string[]?> LoadLinesAsync(string path) => Background(() => LoadLines(path));

    /// <summary>Deletes a file or directory. A missing one counts as deleted.</summary>
    public static bool Delete(string path, bool isDirectory = false) =>
        Try(
            () =>
            {
                var full = Folder.Resolve(path);
                if (isDirectory && Directory.Exists(full))
                    Directory.Delete(full, recursive: true);
                else if (!isDirectory && Path.Exists(full))
                    File.Delete(full);
                return true;
            },
            false
        );

    /// <summary>Deletes the entries whose full paths pass the filter. An empty path means the save folder.</summary>
    public static void DeleteDirectoryContent(string path, Func<string, bool>? filter = null)
    {
        var folder = new DirectoryInfo(path.Length == 0 ? PATH : Folder.Resolve(path));
        if (!folder.Exists)
            return;
        foreach (var entry in folder.GetFileSystemInfos().OrderBy(e => e is FileInfo))
        {
            if (filter?.Invoke(entry.FullName) == false)
                continue;
            Try(
                () =>
                {
                    if (entry is DirectoryInfo { LinkTarget: null } inner)
                        inner.Delete(recursive: true);
                    else
                        entry.Delete();
                    return true;
                },
                false
            );
        }
    }

    /// <summary>
    /// Preserves a damaged file under a new name, such as "Profile.damaged-1.json", before it is overwritten.
    /// Returns that name. While the copy cannot be made, for example on a full disk, saving the file fails.
    /// </summary>
    public static string KeepAside(string path)
    {
        var number = 1;
        while (Exists(Aside(path, number)))
            number++;
        var aside = Aside(path, number);
        try
        {
            Folder.Preserve(path, aside);
        }
        catch (Exception ex)
        {
            LogException(ex);
        }
        return aside;
    }

    /// <summary>Whether a file was written later than another.</summary>
    internal static bool IsNewer(string path, string other) =>
        Try(
            () => File.GetLastWriteTimeUtc(Folder.Resolve(path)) > File.GetLastWriteTimeUtc(Folder.Resolve(other)),
            false
        );

    public static void LogException(Exception ex)
    {
        if (Folder.IsFirst(ex))
            Log.Error($"[Persistence] Exception ({ex.GetType().FullName}) - {ex.Message}", ex);
    }

    static bool Write(string path, ReadOnlyMemory<byte> data) =>
        Try(
            () =>
            {
                Folder.Write(path, data.Span);
                return true;
            },
            false
        );

    static Task<T> Background<T>(Func<T> work) => Running<IPlatform>.Service.Background(work);

    static string Aside(string path, int number) =>
        Path.ChangeExtension(path, $"damaged-{number}{Path.GetExtension(path)}");

    static T? Read<T>(string path, Func<string, T> read)
        where T : class =>
        Try(() => Folder.Resolve(path) is var full && File.Exists(full) ? SafeFile.Read(full, read) : null, null);

    static T Try<T>(Func<T> work, T otherwise)
    {
        try
        {
            return work();
        }
        catch (Exception ex)
        {
            LogException(ex);
            return otherwise;
        }
    }
}

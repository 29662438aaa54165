/*
 * Builds a temporary content folder in which one file differs, and offers a device that uses it.
 * Folders that stay the same are linked, and only the one with the change is copied, so the
 * shipped content is never written to.
 */
using Engine.Testing;

namespace Game.Testing;

/// <summary>A device whose content is the shipped one, except for one configuration or level.</summary>
public sealed class ChangedContent : IDisposable
{
    readonly Content _content = new(TempFolders.Create("content"));

    public ChangedContent(string name, string text, string changedFolder = "configs")
    {
        var shipped = Content.Find();
        foreach (
            var folder in Directory
                .GetDirectories(shipped.Folder)
                .Where(folder => Path.GetFileName(folder) != changedFolder)
        )
            Directory.CreateSymbolicLink(_content.PathOf(Path.GetFileName(folder)), folder);
        // A real copy, because writing through a link would change the shipped file.
        var copy = Directory.CreateDirectory(_content.PathOf(changedFolder)).FullName;
        var original = shipped.PathOf(changedFolder);
        foreach (var file in Directory.GetFiles(original, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(copy, Path.GetRelativePath(original, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        // Replaces the copied file or adds a new one; a subfolder in the name must already exist.
        File.WriteAllText(Path.Combine(copy, name), text);
        Device = new() { Content = _content };
    }

    public TestDevice Device { get; }

    public void Dispose()
    {
        Device.Dispose();
        // Removes the links themselves, not the folders they point to.
        Directory.Delete(_content.Folder, recursive: true);
    }
}

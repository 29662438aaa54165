using Engine.Testing;

namespace Game.Testing;

/// <summary>A device whose content is the shipped one, except for one configuration or level.</summary>
public sealed class ChangedContent : IDisposable
{
    readonly Content _content = new(Directory.CreateTempSubdirectory("loopline-content-").FullName);

    public ChangedContent(string name, string text, string changedFolder = "configs")
    {
        var shipped = Content.Find();
        foreach (
            var folder in Directory
                .GetDirectories(shipped.Folder)
                .Where(folder => Path.GetFileName(folder) != changedFolder)
        )
            Directory.CreateSymbolicLink(_content.PathOf(Path.GetFileName(folder)), folder);
        var copy = Directory.CreateDirectory(_content.PathOf(changedFolder)).FullName;
        foreach (var file in Directory.GetFiles(shipped.PathOf(changedFolder)))
            File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        File.WriteAllText(Path.Combine(copy, name), text);
        Device = new() { Content = _content };
    }

    public TestDevice Device { get; }

    public void Dispose()
    {
        Device.Dispose();
        Directory.Delete(_content.Folder, recursive: true);
    }
}

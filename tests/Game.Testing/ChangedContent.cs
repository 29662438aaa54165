using Engine.Testing;

namespace Game.Testing;

/// <summary>A device whose content is the shipped one, except for one configuration file.</summary>
public sealed class ChangedContent : IDisposable
{
    const string Configs = "configs";

    readonly Content _content = new(Directory.CreateTempSubdirectory("loopline-content-").FullName);

    public ChangedContent(string config, string text)
    {
        var shipped = Content.Find();
        foreach (
            var folder in Directory.GetDirectories(shipped.Folder).Where(folder => Path.GetFileName(folder) != Configs)
        )
            Directory.CreateSymbolicLink(_content.PathOf(Path.GetFileName(folder)), folder);
        var configs = Directory.CreateDirectory(_content.PathOf(Configs)).FullName;
        foreach (var file in Directory.GetFiles(shipped.PathOf(Configs)))
            File.Copy(file, Path.Combine(configs, Path.GetFileName(file)));
        File.WriteAllText(Path.Combine(configs, config), text);
        Device = new() { Content = _content };
    }

    public TestDevice Device { get; }

    public void Dispose()
    {
        Device.Dispose();
        Directory.Delete(_content.Folder, recursive: true);
    }
}

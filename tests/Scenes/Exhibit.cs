using Engine.Testing;

namespace Scenes;

/// <summary>
/// Something a person opens and clicks through, and a machine steps through. A new one is a new class in this project, nothing more.
/// </summary>
public abstract class Exhibit
{
    static readonly (int Width, int Height)[] Windows = [(1080, 1920), (540, 960), (1280, 800)];

    public string Name => GetType().Name.Replace("Exhibit", "").ToLowerInvariant();

    /// <summary>What there is to see, in one line.</summary>
    public abstract string About { get; }

    /// <summary>In a window, when time does not simply pass there.</summary>
    public virtual IClock? Clock => null;

    /// <summary>Binds services it needs beside the engine's own.</summary>
    public virtual void Install(Container services) { }

    /// <summary>Puts it on the canvas; runs once the services have started.</summary>
    public abstract void Build(Container services);

    /// <summary>What a machine does with it; pictures go through <paramref name="shoot"/>, with a name each.</summary>
    public virtual void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        shoot("");
    }

    /// <summary>Steps through it without a window and puts its pictures into a folder, in three sizes of the window.</summary>
    public void Photograph(string folder)
    {
        using var host = new HeadlessHost(Open);
        Play(host, name =>
        {
            foreach (var (width, height) in Windows)
                host.Shot(Path.Combine(folder, $"{Name}{name}-{width}.png"), width, height);
        });
    }

    /// <summary>Everything of it, for whoever runs it.</summary>
    public void Open(Container services)
    {
        Install(services);
        services.Bind(new Opening(this, services));
    }

    public static List<Exhibit> All() =>
        [
            .. typeof(Exhibit)
                .Assembly.GetTypes()
                .Where(type => type.IsSubclassOf(typeof(Exhibit)) && !type.IsAbstract)
                .OrderBy(type => type.Name, StringComparer.Ordinal)
                .Select(type => (Exhibit)Activator.CreateInstance(type)!),
        ];

    sealed class Opening(Exhibit exhibit, Container services) : IInitialize
    {
        public void Initialize() => exhibit.Build(services);
    }
}

using Engine;
using Engine.Testing;

namespace Scenes;

/// <summary>
/// Something a person opens and clicks through, and a machine steps through. A new one is a new class in this project, nothing more.
/// </summary>
public abstract class Exhibit
{
    public string Name => GetType().Name.Replace("Exhibit", "").ToLowerInvariant();

    /// <summary>What there is to see, in one line.</summary>
    public abstract string About { get; }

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

    public static List<Exhibit> All() =>
    [
        .. typeof(Exhibit).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Exhibit)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (Exhibit)Activator.CreateInstance(type)!),
    ];
}

using Engine.Graphics;
using Engine.Testing;

namespace Scenes;

/// <summary>
/// A demonstration that a person can click through and a test can step through. Subclasses are found automatically.
/// </summary>
public abstract class TestScene
{
    static readonly (int Width, int Height)[] Windows = [(1080, 1920), (540, 960), (1280, 800)];

    public string Name => GetType().Name.Replace("TestScene", "").ToLowerInvariant();

    /// <summary>A one-line description.</summary>
    public abstract string About { get; }

    /// <summary>The clock to use in a window, or <c>null</c> for real time.</summary>
    public virtual IClock? Clock => null;

    /// <summary>Binds the services the scene needs beyond the engine's.</summary>
    public virtual void Install(Container services) { }

    /// <summary>Builds the scene on the canvas. Runs after the services have started.</summary>
    public abstract void Build(Container services);

    /// <summary>Runs the scripted steps, calling <paramref name="shoot"/> with a name for each screenshot.</summary>
    public virtual void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        shoot("");
    }

    /// <summary>Plays the scene headless and saves its screenshots at three window sizes.</summary>
    /// <param name="theme">The theme of all pictures, or <c>null</c> for those that the scene chooses.</param>
    /// <param name="onlyWidth">The width of the only size to save, or <c>null</c> for all.</param>
    public void SaveScreenshots(string folder, Locale locale = Locale.EN, Theme? theme = null, int? onlyWidth = null)
    {
        using var device = new TestDevice();
        device.Settings.Set(Language.KEY, locale.ToString());
        using var host = new HeadlessHost(Open, device);
        Play(host, name =>
        {
            if (theme != null && theme != host.Canvas.Theme)
                Apply(theme, host);
            foreach (var (width, height) in Windows.Where(size => size.Width == (onlyWidth ?? size.Width)))
                host.Shot(Path.Combine(folder, $"{Name}{name}-{width}.png"), width, height);
        });
    }

    /// <summary>Installs the scene and builds it on start-up.</summary>
    public void Open(Container services)
    {
        Install(services);
        services.Bind(new Opening(this, services));
    }

    public static List<TestScene> All() =>
        [
            .. typeof(TestScene)
                .Assembly.GetTypes()
                .Where(type => type.IsSubclassOf(typeof(TestScene)) && !type.IsAbstract)
                .OrderBy(type => type.Name, StringComparer.Ordinal)
                .Select(type => (TestScene)Activator.CreateInstance(type)!),
        ];

    /// <summary>Sets the theme as a player does where the whole game runs, so that the skies follow it.</summary>
    static void Apply(Theme theme, HeadlessHost host)
    {
        if (host.Services.TryGet<IProfileManager>() is { IsActive: true })
            host.Services.TryGet<UIThemeManager>()?.SetTheme(theme.IsDark ? UIThemeType.Dark : UIThemeType.Light);
        host.Canvas.Theme = theme;
    }

    sealed class Opening(TestScene scene, Container services) : IInitialize
    {
        public void Initialize() => scene.Build(services);
    }
}

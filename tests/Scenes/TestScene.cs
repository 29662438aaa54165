using Engine.Graphics;
using Engine.Testing;

namespace Scenes;

/// <summary>
/// A demonstration that a person can click through and a test can step through. Subclasses are found automatically.
/// </summary>
public abstract class TestScene
{
    const int StepsPerFilmFrame = 3;

    static readonly (int Width, int Height)[] ShotSizes = [(1080, 1920), (540, 960), (1280, 800)];

    public string Name => GetType().Name.Replace("TestScene", "").ToLowerInvariant();

    /// <summary>A one-line description.</summary>
    public abstract string About { get; }

    /// <summary>The clock to use in a window, or <c>null</c> for real time.</summary>
    public virtual IClock? Clock => null;

    /// <summary>Binds the services the scene needs beyond the engine's.</summary>
    public virtual void Install(DependencyContainer services) { }

    /// <summary>Builds the scene on the canvas. Runs after the services have started.</summary>
    public abstract void Build(DependencyContainer services);

    /// <summary>Runs the scripted steps, calling <paramref name="shoot"/> with a name for each screenshot.</summary>
    public virtual void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        shoot("");
    }

    /// <summary>Plays the scene headless and saves its screenshots.</summary>
    /// <param name="themes">The themes to save, each in a subfolder. Empty for those that the scene chooses.</param>
    /// <param name="sizes">The window sizes to save. Empty for <see cref="ShotSizes"/>.</param>
    /// <param name="isFilmed">Whether to save every third frame of the first size too, in a subfolder.</param>
    public void SaveScreenshots(
        string folder,
        Locale locale,
        Theme[] themes,
        (int Width, int Height)[] sizes,
        bool isFilmed = false
    )
    {
        if (sizes.Length == 0)
            sizes = ShotSizes;
        using var device = new TestDevice();
        device.Settings.Set(Language.KEY, locale.ToString());
        using var host = new HeadlessHost(Open, device);
        var steps = 0;
        // The scene plays in the first size, so only there are motions pictured as a player sees them.
        host.Canvas.WindowSize = new(sizes[0].Width, sizes[0].Height);
        if (isFilmed)
            host.Stepped += Film;
        Play(host, name =>
        {
            foreach (var (width, height) in sizes)
            {
                // What follows a target, such as the camera or a tooltip, needs a step to reach its new place.
                host.Resize(width, height);
                host.Step();
                var file = $"{Name}{name}-{width}.png";
                if (themes.Length == 0)
                    host.Shot(Path.Combine(folder, file), width, height);
                foreach (var theme in themes)
                {
                    Apply(theme, host);
                    host.Shot(Path.Combine(folder, theme.Name, file), width, height);
                }
            }
            host.Resize(sizes[0].Width, sizes[0].Height);
        });

        void Film()
        {
            if (++steps % StepsPerFilmFrame == 0 && host.Canvas.WindowSize.X == sizes[0].Width)
                host.Shot(Path.Combine(folder, Name, $"{steps:00000}.png"), sizes[0].Width, sizes[0].Height);
        }
    }

    /// <summary>Parses a width of <see cref="ShotSizes"/>, or a size such as "1920x900".</summary>
    public static (int Width, int Height)? ParseSize(string text)
    {
        if (Array.Find(ShotSizes, size => $"{size.Width}" == text) is { Width: > 0 } size)
            return size;
        return
            text.Split('x') is [var width, var height]
            && int.TryParse(width, out var x)
            && int.TryParse(height, out var y)
            ? (x, y)
            : null;
    }

    /// <summary>Installs the scene and builds it on start-up.</summary>
    public void Open(DependencyContainer services)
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

    /// <summary>Returns an action that takes a screenshot after some frames.</summary>
    protected static Action<int, string> Timed(HeadlessHost host, Action<string> shoot) =>
        (frames, name) =>
        {
            host.Step(frames);
            shoot(name);
        };

    /// <summary>Sets the theme as a player does where the whole game runs, so that the skies follow it.</summary>
    static void Apply(Theme theme, HeadlessHost host)
    {
        if (host.Services.TryGet<IProfileManager>() is { IsActive: true })
            host.Services.TryGet<UIThemeManager>()?.SetTheme(theme.IsDark ? UIThemeType.Dark : UIThemeType.Light);
        host.Canvas.Theme = theme;
    }

    sealed class Opening(TestScene scene, DependencyContainer services) : IInitialize
    {
        public void Initialize() => scene.Build(services);
    }
}

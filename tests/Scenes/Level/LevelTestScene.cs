using Engine.Graphics;
using Engine.Testing;
using Kernel.Animations;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Session;
using Kernel.Tests.Session;
using Kernel.View;

namespace Scenes.Level;

/// <summary>Shows a playable level. The scene of a mechanic derives from it and supplies its own level.</summary>
public class LevelTestScene : TestScene
{
    Canvas _canvas = null!;

    public override string About => "a playable level: click blocks until every container is complete";

    protected virtual LevelData Level =>
        LevelData.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Level", "030.json")));

    /// <summary>The services of the level.</summary>
    protected DependencyContainer Scene { get; private set; } = null!;

    /// <summary>Completes when the level has loaded and its containers start to appear.</summary>
    protected Task Ready { get; private set; } = null!;

    public override void Install(DependencyContainer services)
    {
        CoreKernelInstaller.InstallPalettes(services, Content.Find());
        new OneLevel(Level.ToText()) { OnLoaded = OnLoaded }.Install(services);
    }

    public override void Build(DependencyContainer services)
    {
        services.Get<ProfileManager>().Initialize(new("visitor"));
        _canvas = services.Get<Canvas>();
        _canvas.Add(new Backdrop());
        Scene = OneLevel.OpenScene(services);
        Ready = Begin(Scene.Get<GameplayManager>().Initialize(null));
        Ready.Forget();

        var bar = new Row
        {
            new Button("Again", () => Begin(Restart()).Forget()),
            new Button("Faster", Scene.Get<GameSpeedManager>().ChangeSpeed),
        };
        bar.Place = Place.Bottom(126, 90);
        bar.Gap = 40;
        bar.Pack = Align.Center;
        _canvas.Add(bar);
        var alert = new RedFrameAlert();
        _canvas.Add(alert);
        Scene.Inject(alert);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(24);
        shoot("-appears");
        host.Step(60);
        for (var i = 0; i < 4; i++)
        {
            ClickBlock(host);
            host.Step(i == 3 ? 20 : 90);
        }
        shoot("-light");
        _canvas.Theme = Theme.Dark;
        host.Step(90);
        shoot("-dark");
    }

    /// <summary>Adds to the built level what has no record in a level file.</summary>
    protected virtual void OnLoaded(LevelModel level) { }

    async Task Begin(Task loading)
    {
        await loading;
        var (level, views) = (Scene.Get<LevelModel>(), Scene.Get<ViewManager>());
        var size = level.Bounds.Size;
        views.Scene.Camera.Object.Position = level.Bounds.Center;
        views.Scene.Camera.HalfHeight = Math.Max(size.Y, size.X * 1.4f) / 2;
        if (!views.Scene.View.HasObject || views.Scene.View.Object.Parent == null)
        {
            views.Scene.View.Place = Place.Fill(40, 220, 40, 300);
            _canvas.Add(views.Scene.View);
        }
        Scene.Get<EventDispatcher>().Dispatch(new GameStateEvent(GameStateEvent.READY, null, null));
    }

    async Task Restart()
    {
        var next = new GameParams(0, GameParams.SEAMLESS_TRANSITION_SOURCE);
        await Scene.Get<GameplayManager>().OnSeamlessTransitionStart(next);
        await Scene.Get<GameplayManager>().OnSeamlessTransitionEnd(next);
    }

    /// <summary>Clicks the view of the first matching model, if there is one.</summary>
    protected void Click<TModel>(HeadlessHost host, Func<TModel, bool>? which = null)
        where TModel : class, IGraphModel
    {
        var (level, views) = (Scene.Get<LevelModel>(), Scene.Get<ViewManager>());
        var model = level.GetObjects<TModel>().Concat(level.GetFeatures<TModel>()).FirstOrDefault(which ?? (_ => true));
        if (views.FindView<GraphObjectView>(model) is { } view)
            host.Click(views.Scene.View.ToViewPoint(view.Object.WorldPosition()));
    }

    /// <summary>Clicks a misplaced block.</summary>
    void ClickBlock(HeadlessHost host) =>
        Click<ContainerSlotModel>(host, slot => slot is { CanExtract: true, HasInstalledBlock: false });
}

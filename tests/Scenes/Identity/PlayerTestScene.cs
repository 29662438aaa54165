/*
 * Shows the player, settings, sign-in and save conflict windows one after another. Build fills a
 * list of window factories and adds a button that opens the next one; Play takes an emotion
 * picture in the level, gives the player a name and items, goes home and opens each window through
 * the same ShowNext. Both paths share the _next counter.
 */
using System.Numerics;
using Core.Animators;
using Engine.Graphics;
using Engine.Testing;
using Game.Emotions;
using Game.Home;
using Game.Identity;
using Game.Meta.Identity;
using Game.Services.SaveSync;
using Game.Services.Social;
using Game.Settings;

namespace Scenes.Identity;

public sealed class PlayerTestScene : TestScene
{
    /// <summary>
    /// Holds factories rather than models, because Play destroys each model after its picture and
    /// the button can come round to the same window again.
    /// </summary>
    readonly List<(string Name, Func<WindowModel> Create)> _windows = [];
    DependencyContainer _services = null!;
    int _next;

    public override string About => "the player, settings, sign-in and save conflict windows, and an emotion";

    public override void Install(DependencyContainer services) => new StatesTestScene().Install(services);

    public override void Build(DependencyContainer services)
    {
        _services = services;
        _windows.AddRange([
            ("player", () => new PlayerWindowModel()),
            ("settings", () => new SettingsWindowModel()),
            ("level", () => new SettingsWindowModel("CoreSettingsWindow")),
            ("dark", () => new DarkModeIntroWindowModel()),
            ("conflict", () => new SynchroWindowModel(CreateConflict())),
            ("update", () => new SynchroNeedUpdateWindowModel(CreateConflict())),
            ("signin", () => new SocialLoginModel("scene")),
            ("signedin", () => new SocialLoginCompleteWindowModel()),
            ("failed", () => new SocialLoginFailWindowModel("saveprogress.failed.desc.apple")),
        ]);
        var next = new Button(TextKey.Literal("Next window"), () => ShowNext())
        {
            Place = Place.At(0, 1, 300, 80, 20, -280),
        };
        // The button is added once, so it has to survive the change from level to home.
        next.Object.SurvivesSceneChange = true;
        services.Get<Canvas>().Add(next);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => host.FindAll<Game.Core.UI.CoreHUD>().Count > 0 && !host.Get<IGameStateManager>().IsSwitching);
        host.Step(90);
        InjectionContext
            .Instance.Container!.Get<EmotionController>()
            .Show(new EmotionModel(nameof(GreatEmotion), new AnimationTargetPoint(new Vector3(1080, 900, 0))));
        host.Step(30);
        shoot("-emotion");

        host.Get<PlayerManager>().Nickname = "Ada";
        host.Get<ItemManager>()
            .Apply(
                new(
                    TransactionType.Free,
                    ((Item[])[PlayerItems.Dragon, PlayerItems.GoldFrame]).Select(item => new PermanentPack(
                        item,
                        PlayerManager.NewStatus
                    )),
                    "scene"
                )
            );
        // The switch is started but not awaited; the 150 steps below let it run.
        host.Get<IGameStateGateway>().EnterMeta(new MetaStateParams()).Forget();
        host.Step(150);
        shoot("-home");
        // The names match the windows only while _next starts at 0: had the button been pressed
        // once before, "-player" would show the settings.
        foreach (var (name, _) in _windows)
        {
            var model = ShowNext();
            host.Step(40);
            shoot($"-{name}");
            model.Destroy();
            // Toggling after settings and again after conflict puts level, dark and conflict in
            // the other theme, and the rest back in the first.
            if (name is "settings" or "conflict")
                host.Get<IUIThemeManager>().Toggle();
        }
    }

    /// <summary>
    /// The remainder wraps the counter: with nine windows, the tenth call has index 9 and opens the
    /// first again.
    /// </summary>
    WindowModel ShowNext() => _services.Get<WindowManager>().Show(_windows[_next++ % _windows.Count].Create());

    Synchro CreateConflict()
    {
        var profile = _services.Get<ProfileManager>().Profile;
        return new("1", "scene", profile, new Profile("other"), 1_780_000_000);
    }
}

using Engine.Graphics;
using Engine.Testing;
using Game.Lives;
using Game.Quit;
using Game.Saves;
using Game.Settings;

namespace Scenes;

public sealed class DialogsTestScene : TestScene
{
    static readonly (string Name, Func<WindowModel> Create)[] Windows =
    [
        ("quit", () => new QuitWindowModel("scene")),
        ("language", () => new SelectLanguageWindowModel()),
        ("lives", () => new LivesRestoreWindowModel("scene", silent: true)),
        ("mode", () => new SettingsWindowModel("LevelModeSettingsWindow")),
        ("offline", AlertWindowModel.NoConnection),
        ("purchase", () => new AlertWindowModel("purchase.failure.title", "purchase.failure.text")),
        ("broken", () => new AlertWindowModel("level.broken.name", "level.broken.text", new DamagedFileAlertIcon())),
        ("email", () =>
            new PromptWindowModel("email.error.header", "email.error.desc") { Confirm = "email.error.btn.continue" }
        ),
        ("leave", () =>
            new AlertWindowModel("settings.confirmation.header.exit", injection: new LivesForfeit())
            {
                Confirm = "quit.btn.no",
                Decline = "settings.confirmation.btn.exit",
            }
        ),
        ("delete", () =>
            new ProfileAlertWindowModel("deleteprogress.header", "deleteprogress.desc1")
            {
                Confirm = "deleteprogress.close.btn",
                Decline = "deleteprogress.delete.btn",
            }
        ),
    ];

    int _next;

    public override string About => "the small questions and alerts, one after another, over a level";

    public override void Install(DependencyContainer services) => new StatesTestScene().Install(services);

    public override void Build(DependencyContainer services)
    {
        var next = new Button(TextKey.Literal("Next window"), () => ShowNext(services))
        {
            Place = Place.At(0, 1, 300, 80, 20, -280),
        };
        next.Object.SurvivesSceneChange = true;
        services.Get<Canvas>().Add(next);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => host.FindAll<Game.Core.UI.CoreHUD>().Count > 0 && !host.Get<IGameStateManager>().IsSwitching);
        host.Get<ItemManager>()
            .Apply(new(TransactionType.Game, new ConsumablePack(host.Get<LivesManager>().Lives, -3), "scene"));
        foreach (var (name, _) in Windows)
        {
            var model = ShowNext(host.Services);
            host.Step(40);
            shoot($"-{name}");
            model.Destroy();
        }
    }

    WindowModel ShowNext(DependencyContainer services) =>
        services.Get<WindowManager>().Show(Windows[_next++ % Windows.Length].Create());
}

/*
 * Shows the windows that end or begin a level over the running game. Build makes a button from
 * each row of Windows, and Play clicks those same buttons, so the pictures cover the path a person
 * would take.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Core.UI;

namespace Scenes;

public sealed class ResultsTestScene : TestScene
{
    public override string About => "how a level can end, and how a hard one begins, over the first level of the game";

    /// <summary>
    /// A name serves as the button's label, as the target of Play's click and as part of the
    /// picture's name, so it must be unique.
    /// </summary>
    static readonly (string Name, Func<WindowModel> Make)[] Windows =
    [
        ("Won", static () => new LevelWonWindowModel(24)),
        ("Lost", static () => new LevelLostWindowModel("level.lost.name", "level.lost.text")),
        ("Hard", static () => new HardLevelIntroWindowModel(1)),
    ];

    /// <summary>Installs the whole game, with the demo states that its start-up check requires.</summary>
    public override void Install(Container services) => new StatesTestScene().Install(services);

    public override void Build(Container services)
    {
        var windows = services.Get<WindowManager>();
        var buttons = new Wrap { Place = Place.Bottom(0, 90) };
        foreach (var (name, make) in Windows)
            buttons.Add(new Button(TextKey.Literal(name), () => windows.Show(make()), Theme.Brand));
        // Keeps the buttons when the game changes scene on its way to the level.
        buttons.Object.SurvivesSceneChange = true;
        services.Get<Canvas>().Add(buttons);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() =>
            host.Get<IGameStateHolder>().CurrState == typeof(CoreState) && !host.Get<IGameStateManager>().IsSwitching
        );
        host.Step(60);
        // Each window is taken in both themes, which makes three times two pictures.
        foreach (var theme in (Theme[])[Theme.Light, Theme.Dark])
        {
            host.Canvas.Theme = theme;
            foreach (var (name, _) in Windows)
            {
                host.Click(name);
                host.Step(40);
                shoot($"-{name.ToLowerInvariant()}-{theme.Name}");
                host.Press(Key.Escape);
                // The next button is clicked only once the closing window is gone.
                host.Until(() => !host.Get<WindowManager>().IsAnyShown);
            }
        }
    }
}

/*
 * Takes pictures of the admin panel while the game loads, in a level, and over the quit window.
 * Install leaves the whole set-up to StatesTestScene and Build adds nothing, so Play does the work
 * with key presses and clicks. The local Click finds the panel's buttons by their text.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Quit;
using Game.Services.Admin;

namespace Scenes;

public sealed class AdminTestScene : TestScene
{
    public override string About => "the admin panel (F1) on the loading screen, in a level and over a window";

    /// <summary>Installs the whole game, with the demo states that its start-up check requires.</summary>
    public override void Install(DependencyContainer services) => new StatesTestScene().Install(services);

    public override void Build(DependencyContainer services) { }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(8);
        host.Press(Key.F1);
        shoot("-loading");
        // CurrState alone is not enough, since the switch to the level may still be running; both
        // conditions must hold before the tabs are clicked.
        host.Until(() =>
            host.Get<IGameStateHolder>().CurrState == typeof(CoreState) && !host.Get<IGameStateManager>().IsSwitching
        );
        foreach (var tab in (string[])["General", "Items", "Tools", "Kestrane"])
        {
            Click(tab);
            shoot($"-{tab.ToLowerInvariant()}");
        }
        Click("Inspect Cache");
        host.Press(Key.Escape);
        Click("Inspect");
        shoot("-info");
        host.Press(Key.F1);

        host.Canvas.Theme = Theme.Dark;
        host.Get<WindowManager>().Show(new QuitWindowModel("scene"));
        host.Step(30);
        host.Press(Key.F1);
        shoot("-dark");

        // The same text may stand elsewhere in the game, so a label counts if it has an
        // AdminButton above it. The label must also lie in a ScrollArea. The step after scrolling
        // lets the label reach its new place before the click.
        void Click(string text)
        {
            var label = host.Find<Label>(other =>
                other.Words == text && other.Object.FindInParents<AdminButton>() != null
            );
            label.Object.FindInParents<ScrollArea>()!.ScrollTo(label);
            host.Step();
            host.Click(label);
            host.Step(15);
        }
    }
}

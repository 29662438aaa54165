/*
 * Shows the tutorial's means one by one: the hand in the first level, a veil with an arrow, a
 * notice with an icon, and the tutorial window in each layout. Build adds nothing, since Play
 * works on the level that the game starts by itself. Play takes its services from the current
 * container and creates the models directly. Each part is cleared before the next, so that the
 * pictures do not mix.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core.UI;
using Game.Tutorials.UI;
using Kernel.Animations;
using Kernel.Level;
using Kernel.View;

namespace Scenes;

public sealed class TutorialsTestScene : TestScene
{
    public override string About =>
        "the first level's hand, a veil with a hole and a lifted button, and the tutorial window";

    public override void Install(DependencyContainer services) => new StatesTestScene().Install(services);

    public override void Build(DependencyContainer services) { }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => host.FindAll<HandAdvisor>().Count == 1);
        host.Step(90);
        shoot("-hand");
        host.Step();

        // The views, the level and the tutorial controllers are looked up in this container, while
        // the window manager further down comes from the host.
        var state = InjectionContext.Instance.Container!;
        var container = state.Get<ViewManager>().FindView<ContainerView>(state.Get<LevelModel>().AllContainers[0])!;
        // The element is made with new, so it has to be injected by hand. Its name is the key by
        // which the veil below refers to it, as with "speed" on the next line; a name that differs
        // would leave the veil without its target.
        state.Inject(container.Object.Add(new TutorialGameplayDisplayElement("container")));
        state.Inject(host.Find<SpeedUpToggle>().Object.Add(new TutorialVeilDisplayElement("speed")));
        var veil = state
            .Get<TutorialVeilController>()
            .Show(new TutorialVeilModel(["container", "speed"], tapToContinue: true));
        var arrow = state
            .Get<AdvisorController>()
            .Show(new ArrowAdvisorModel(SpeedX2TutorialNotice.ANCHOR, 180, follow: true, 0.8f));
        host.Step(30);
        shoot("-veil");
        host.Step(2);
        // Clicks where the hand points while the veil is up. The label of step 2 then proves that
        // the click reached the level and moved its tutorial on.
        host.Click(host.Find<HandAdvisor>().Pivot);
        host.Until(() => host.FindAll<Label>().Exists(label => label.Key == "core.tutorial.level1.step2"));
        // The click goes to the level, so the veil and the arrow are removed here by code.
        veil.Destroy();
        arrow.Destroy();

        var locked = state
            .Get<AdvisorController>()
            .Show(new LockedNoticeModel(container.Object.WorldPosition(), flipped: true));
        // The sprite name in the text has to match the key in IconSet, here "coin", for the icon
        // to be found.
        var hint = new TutorialNoticeModel("bank.sale.value", ["""<sprite name="coin"> 20"""], TutorialNoticePlace.Top)
        {
            IconSet = new Dictionary<string, Sprite> { ["coin"] = IconArt.Coin },
        };
        // The task is not awaited, because the script has to go on to the picture and hide the
        // hint itself.
        state.Get<TutorialNoticeController>().ShowNext(hint).Forget();
        host.Step(60);
        shoot("-icons");
        hint.Hide();
        // Nothing here destroys the locked notice; it ends by itself, and the wait keeps it out of
        // the window pictures.
        host.Until(() => locked.IsDestroyed);

        // Goes through the enum itself, so a new layout gets its picture without a change here.
        // Each window must be gone before the next is shown.
        foreach (var layout in Enum.GetValues<TutorialWindow.States>())
        {
            var window = host.Get<WindowManager>()
                .Show(new TutorialWindowModel("core.tutorial.level2.step1", layout, tapToContinue: true));
            host.Step(50);
            shoot($"-{layout}");
            host.Click(host.Canvas);
            host.Click(host.Canvas);
            host.Until(() => window.IsDestroyed);
        }
    }
}

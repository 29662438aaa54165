/*
 * Walks through the home screen of a player with some progress behind them. Veteran fills the
 * profiles and registers sample widgets when the profile has loaded, so the home screen finds them
 * in place. Play then finishes a building stage and follows the chain it sets off, from the skip
 * screen to the reward and the album, and ends with the dark theme and the grid builder. Each wait
 * depends on the step before it having opened its screen.
 */
using Engine.Testing;
using Game.Home;
using Game.Meta.Building;
using Game.Meta.Collections;
using Game.Meta.Home;
using Game.Progression;
using Game.Tutorials;
using Game.Widgets;

namespace Scenes;

public sealed class HomeTestScene : TestScene
{
    public override string About =>
        "the home screen with sample widgets, a stage being finished, the album and the grid builder";

    public override void Install(DependencyContainer services)
    {
        new StatesTestScene().Install(services);
        services.Bind<Veteran>().Eager();
    }

    public override void Build(DependencyContainer services) { }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        // The play button alone is not enough, because it can be there while the game state is
        // still switching.
        host.Until(() => host.FindAll<PlayButton>().Count == 1 && !host.Get<IGameStateManager>().IsSwitching);
        host.Step(240);
        shoot("");
        host.Click(host.Find<EventsSwitchButton>());
        host.Step(30);
        shoot("-events");
        host.Press(Key.Escape);
        host.Step(30);

        // Adds 1000 to the 230 that Veteran stored, which is meant to finish the stage and bring
        // up the skip screen awaited next.
        Get<MetaBuildingManager>().AddedProgressCheat(1000);
        host.Until(() => host.FindAll<MetaSkipScreen>().Count == 1);
        host.Step(40);
        shoot("-building");
        host.Click("meta.skip");
        host.Until(() => host.FindAll<RewardScreen>().Count == 1);
        host.Step(120);
        shoot("-reward");
        host.Press(Key.Escape);
        host.Until(() => host.FindAll<MetaCollectionsWindow>().Count == 1);
        host.Step(120);
        shoot("-album");
        host.Get<MetaCollectionsManager>().ShowInfoWindow();
        host.Step(40);
        shoot("-info");
        // Two presses are needed: the first closes the info window, the second the album under it.
        host.Press(Key.Escape);
        host.Step(40);
        host.Press(Key.Escape);
        host.Step(40);

        host.Get<IUIThemeManager>().Toggle();
        Get<MetaBuildingManager>().AddedProgressCheat(40);
        host.Step(500);
        shoot("-dark");
        Get<MetaBuildingCheatProvider>().OpenGridBuilder();
        host.Step(40);
        shoot("-builder");

        // Reads from the current injection context's container, which must exist by now; a null
        // one would throw here.
        static T Get<T>() => InjectionContext.Instance.Container!.Get<T>();
    }

    /// <summary>Sets up a player who has almost built the ninth stage.</summary>
    sealed class Veteran(IProfileManager profiles, IWidgetDisplayManager widgets)
    {
        const int Stages = 8,
            Wins = 8;

        /// <summary>
        /// Looks the tutorial up by its config type, so no id is repeated here. Single throws if
        /// the defaults hold none or more than one of that type.
        /// </summary>
        static TutorialScriptReference CollectionsTutorial =>
            TutorialsConfig
                .Load(Content.Find(), TutorialInstaller.MetaKey)
                .DefaultTutorials.Single(tutorial => tutorial.Config is MetaCollectionsTutorialConfig)
                .Reference;

        [EventHandler(ProfileEventSignal.LOADED, priority: int.MaxValue)]
        void OnLoaded()
        {
            // Tutorial and marker are both recorded as done, so that the collections tutorial
            // doesn't step into the album part of Play.
            profiles.Get<TutorialProfile>().CompleteTutorial(CollectionsTutorial);
            profiles.Get<TutorialProfile>().AddMarker(MetaCollectionsTutorialMarker.Name);
            var progression = profiles.Get<ProgressionProfile>();
            progression.LevelActiveID = progression.LevelGlobalID = Wins;
            var building = profiles.Get<MetaBuildingProfile>();
            // The index counts from zero, so 8 stands for the ninth stage, with eight finished
            // before it.
            building.Cycles = building.MainIndex = Stages;
            building.CurrentLevel = building.StartLevelId = Wins - 1;
            building.BuildingProgress = 230;
            // One collection item for each finished stage, eight in all, written straight into the
            // item profile with the Presented status.
            foreach (var (guid, _) in CollectionItems.All.Take(Stages))
            {
                var pack = new PermanentPack(new(guid), MetaCollectionsManager.Presented);
                profiles.Get<ItemProfile>().Fetch(typeof(PermanentPack), pack.Reference).Apply(pack);
            }
            foreach (var id in (string[])["Collection_1", "Collection_2"])
                profiles.Get<MetaCollectionsProfile>().CreateRecord(id).IsNewShowed = true;
            widgets.Register(new TestWidgets(HomeRoots.Left, 3));
            widgets.Register(new TestWidgets(HomeRoots.Right, 7));
            widgets.Register(new TestWidgets(HomeRoots.PlayLeft, 1));
            widgets.Register(new TestWidgets(HomeRoots.PlayRight, 1));
            widgets.Register(new TestTabWidgets(5));
        }
    }
}

using Engine.Graphics;
using Game.Meta.Building;
using Game.Meta.Collections;
using Game.Tutorials;

namespace Game.Meta.Home;

static class MetaInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind(
            new GameStateConfig(nameof(MetaState), "Meta", () => new MetaScene(), InstallScene)
            {
                Design = CanvasDesign.Page,
                AudioConfigs = [new("audio/Home")],
                HUDTemplate = typeof(MetaHUD).FullName,
            }
        );
        MetaEventsInstaller.Install(project);
        MetaBuildingInstaller.Install(project);
        MetaCollectionsInstaller.Install(project);
        project.Bind<MetaCollectionsTutorialMarker>();
    }

    static void InstallScene(DependencyContainer state)
    {
        state
            .Bind<MetaStateContext>()
            .From(services => new MetaStateContext(
                services.Get<IGameStateHolder>().Params as MetaStateParams ?? new()
            ));
        state.Bind<MetaStateController>();
        state.Bind<MetaEventTabQueueProcessor>().Eager();
        state.Bind<MetaStateAnimationManager>().Eager();
        MetaBuildingInstaller.InstallScene(state);
        TutorialInstaller.InstallScene(state, TutorialInstaller.MetaKey);
        foreach (var services in state.All<HomeServices>())
            services.Install(state);
    }
}

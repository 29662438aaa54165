using Engine.Graphics;
using Game.Boosters;
using Game.Core.UI;
using Game.DynamicDifficulty;
using Game.Emotions;
using Game.Tutorials;
using Kernel.Session;

namespace Game.Core;

/// <summary>Bind one in the project to add services that live as long as the scene of a progression level.</summary>
public sealed record CoreServices(Action<DependencyContainer> Install)
{
    /// <summary>Whether the levels of the other game modes get the services too.</summary>
    public bool ForAllModes { get; init; }
}

public static class CoreInstaller
{
    public static GameStateConfig State =>
        new(nameof(CoreState), "Core", () => new CoreScene(), Install)
        {
            AudioConfigs = [new("audio/Level")],
            Design = CanvasDesign.Filling(CanvasDesign.Portrait.Size),
        };

    /// <summary>Binds the services of the level scene.</summary>
    static void Install(DependencyContainer state)
    {
        state
            .Bind<CoreStateContext>()
            .From(services => new CoreStateContext(
                services.Get<IGameStateHolder>().Params as CoreStateParams ?? new(null)
            ));
        CoreKernelInstaller.Install(state);
        BoostersInstaller.InstallScene(state);
        DynamicDifficultyInstaller.InstallScene(state);
        state.Bind<GameplayProgression>().Eager();
        state.Bind<GameplayTracker>();
        state.Bind<GameplayGateway>();
        LevelEndingInstaller.Install<WinLoseManager, ReviveController>(state);
        state.Bind<LevelInfoInjectionProvider>();
        state.Bind<HardLevelIntro>();
        EmotionInstaller.Install(state);
        TutorialInstaller.InstallScene(state, TutorialInstaller.CoreKey);
        state.Bind<CoreStateController>();
        foreach (var services in state.All<CoreServices>())
            services.Install(state);
    }
}

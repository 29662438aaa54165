using Game.Core;
using Game.Core.UI;
using Game.Emotions;
using Kernel.Session;

namespace Game.Events.LevelModes;

/// <summary>The game state in which the levels of one mode are played.</summary>
abstract class LevelModeState : GameState<LevelModeStateContext, CoreStateController, CoreHUD>;

/// <summary>A request to play a level of a mode.</summary>
abstract record LevelModeStateParams(ILevelModeContext Mode, GameParams GameParams) : IGameplayStateParams
{
    /// <summary>Switches to the mode's state.</summary>
    public abstract Task Enter(IGameStateManager states);
}

sealed class LevelModeStateContext(LevelModeStateParams parameters) : GameStateContext<LevelModeStateParams>(parameters)
{
    public ILevelModeContext Mode => Params.Mode;
}

sealed class LevelModeStateEnterHandler : IGameplayStateEnterHandler
{
    public bool CanHandle(IGameStateParams parameters) => parameters is LevelModeStateParams;

    public Task Enter(IGameStateManager states, IGameStateParams parameters) =>
        ((LevelModeStateParams)parameters).Enter(states);
}

static class LevelModeBinding
{
    /// <summary>Adds a state that runs the level kernel with the services that all modes share.</summary>
    /// <param name="install">Binds the mode's boosters, progression, tracker and ending.</param>
    public static void AddLevelMode<TState, TParams>(
        this DependencyContainer project,
        Action<DependencyContainer> install
    )
        where TState : LevelModeState
        where TParams : LevelModeStateParams =>
        project.Bind(
            CoreInstaller.State with
            {
                StateName = typeof(TState).Name,
                Install = state => InstallScene<TParams>(state, install),
            }
        );

    static void InstallScene<TParams>(DependencyContainer state, Action<DependencyContainer> install)
        where TParams : LevelModeStateParams
    {
        var request = (TParams)state.Get<IGameStateHolder>().Params!;
        state.Bind(request);
        state.Bind(new LevelModeStateContext(request));
        state.Bind<LevelModeInitializer>();
        CoreKernelInstaller.Install(state);
        state.Bind<LevelModeGateway>();
        state.Bind<LevelModeInterface>();
        install(state);
        EmotionInstaller.Install(state);
        state.Bind<CoreStateController>();
        foreach (var services in state.All<CoreServices>().Where(services => services.ForAllModes))
            services.Install(state);
    }
}

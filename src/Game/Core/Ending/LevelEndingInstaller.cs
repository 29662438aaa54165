using Game.Adverts;

namespace Game.Core;

public static class LevelEndingInstaller
{
    /// <summary>Binds the flows that end a level, with a game mode's manager and revive controller.</summary>
    public static void Install<TManager, TRevive>(DependencyContainer state)
        where TManager : BaseWinLoseManager
        where TRevive : BaseReviveController
    {
        state.Bind(typeof(TManager), [typeof(BaseWinLoseManager), .. typeof(TManager).GetInterfaces()]).Eager();
        state.Bind<LevelResult>();
        state.Bind<WinFlow>();
        state.Bind<LossFlow>();
        state.Bind<LeaveFlow>();
        state.Bind<TRevive>().Eager();
        state.Bind<PreLoseGameController>().Eager();
        state.Bind<AdvertStopWatchPause>().Eager();
        state.Bind<SeamlessCoreTransitionManager>();
    }
}

/*
 * Registers the admin panel's providers and controls, and does nothing unless Constants.Admin is
 * set. Install binds the game-wide providers in the project container and hands
 * InstallLevelControls over as a callback, for those that need the services of a level.
 */
using Game.Core;

namespace Game.Services.Admin;

public static class GameCheatsInstaller
{
    public static void Install(DependencyContainer project)
    {
        if (!Constants.Admin)
            return;
        project.Bind<GameCheatProvider>();
        project.Bind<EnvironmentCheatProvider>();
        project.Bind<RewardCheatProvider>();
        project.Bind(new CoreServices(InstallLevelControls) { ForAllModes = true });
    }

    /// <summary>Binds the admin panel's controls of a level scene.</summary>
    public static void InstallLevelControls(DependencyContainer state)
    {
        state.Bind<CoreAdminController>();
        state.Bind<CoreLevelAdminController>();
        state.Bind<CoreLevelStatsController>();
        state.Bind<LevelCheatProvider>();
    }
}

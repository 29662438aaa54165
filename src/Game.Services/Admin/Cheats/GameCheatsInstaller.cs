using Game.Core;

namespace Game.Services.Admin;

static class GameCheatsInstaller
{
    public static void Install(Container project)
    {
        if (!Constants.Admin)
            return;
        project.Bind<GameCheatProvider>();
        project.Bind<EnvironmentCheatProvider>();
        project.Bind<RewardCheatProvider>();
        project.Bind(
            new CoreServices(state =>
            {
                state.Bind<CoreAdminController>();
                state.Bind<CoreLevelAdminController>();
                state.Bind<CoreLevelStatsController>();
                state.Bind<LevelCheatProvider>();
            })
        );
    }
}

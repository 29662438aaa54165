namespace Game.Competitions.Leaderboards;

static class LeaderboardInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.BindSetup<LeaderboardServer>();
        project.Bind<LeaderboardFactory>();
        project.Bind<LeaderboardMachine>();
        project
            .Bind<BehaviourConfig>()
            .From(container => container.Get<Content>().LoadOptionalConfig<BehaviourConfig>() ?? new());
    }
}

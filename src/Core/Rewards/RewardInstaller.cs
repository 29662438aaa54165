namespace Core.Rewards;

public static class RewardInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<RewardManager>().Eager();
}

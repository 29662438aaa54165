namespace Core.Rewards;

public static class RewardInstaller
{
    public static void Install(Container project) => project.Bind<RewardManager>().Eager();
}

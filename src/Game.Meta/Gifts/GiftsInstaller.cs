using Game.Meta.DailyBonus;
using Game.Meta.DailyRewards;
using Game.Meta.EmailCollection;
using Game.Meta.MailBox;
using Game.Meta.RateUs;
using Game.Meta.RewardBox;

namespace Game.Meta.Gifts;

/// <summary>
/// Installs the daily gifts, the mail box, the reward box, and the prompts for a rating and an address.
/// </summary>
static class GiftsInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<DailyBonusTracker>();
        DailyRewardInstaller.Install(project);
        MailBoxInstaller.Install(project);
        RewardBoxInstaller.Install(project);
        RateUsInstaller.Install(project);
        EmailCollectionInstaller.Install(project);
    }
}

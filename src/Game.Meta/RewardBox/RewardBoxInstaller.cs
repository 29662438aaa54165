using Game.Core;
using Game.Tutorials;
using Kernel.Level;

namespace Game.Meta.RewardBox;

static class RewardBoxInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<RewardBoxSettings>();
        project.Bind<RewardBoxExperienceSettings>();
        project.Bind<RewardBoxTracker>();
        project.Bind(new CoreServices(InstallScene));
    }

    static void InstallScene(DependencyContainer state)
    {
        state.Bind<RewardBoxManager>().Eager();
        if (Constants.Admin)
            state.Bind<RewardBoxCheatsProvider>();
    }
}

sealed class RewardBoxCheatsProvider(
    RewardBoxManager manager,
    RewardBoxSettings settings,
    IProfileManager profiles,
    RequirementChecker checker,
    LevelModel level,
    TutorialManager tutorials
) : ICheatProvider
{
    public int Priority => 1000;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "RewardBox",
                Priority,
                new CheatItem.Text(Describe()).SetStyle(CheatItem.TextStyle.Info),
                new CheatItem.Checkbox("Force On Next Level", settings.ForceOnLevel, isOn =>
                    settings.ForceOnLevel = isOn
                ),
                CheatItem.Button.Do("Open Reward Screen", () => manager.OpenRewardScreen().Forget(), CheatAction.Hide),
                CheatItem.Button.Do("Reset Chain", manager.ResetChain),
                CheatItem.Button.Do("Reset Tutorial State", ResetTutorial)
            ),
        ];

    void ResetTutorial()
    {
        manager.Profile.ResetTutorial();
        profiles.Save();
    }

    string Describe()
    {
        var (config, profile) = (manager.Config, manager.Profile);
        var tutorial = tutorials.GetConfig<RewardBoxIncentTutorialConfig>() is { RepeatLevels: var repeat }
            ? $"registered, completed: {tutorials.IsCompleted<RewardBoxIncentTutorial>()}, needed now: {profile.NeedTutorial(repeat)}, repeat: {repeat}"
            : "NOT REGISTERED (check the CoreTutorial remote config)";
        return string.Join(
            '\n',
            $"initialized: {manager.IsInitialized}, config: {(manager.IsExperienceConfig ? "experience" : "local")}",
            $"chain: {config.ChainMode}, slots: {config.SlotsCount}, rewards: {config.Reward.Count}",
            $"current slot: {manager.SelectedPackIndex} of {manager.SelectedPacksCount} packs",
            $"blocked by: {checker.Test(config.ActivateRequirements)?.GetType().Name ?? "-"}",
            $"level has tutorials: {level.HasCreatedTutorial}",
            $"ad watched: {profile.AdWatched}, mechanic levels: {profile.MechanicLevels}, tutorial shown at: {profile.TutorialMechanicLevels}",
            $"tutorial: {tutorial}"
        );
    }
}

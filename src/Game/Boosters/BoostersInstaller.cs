using Game.DynamicDifficulty;
using Game.FeatureUnlock;
using Game.Hints;
using Game.TemporaryTricks;
using Kernel.CoreFeatures;

namespace Game.Boosters;

public static class BoostersInstaller
{
    public static void Install(DependencyContainer project)
    {
        FeatureUnlockInstaller.Install(project);
        TemporaryTricksInstaller.Install(project);
        DynamicDifficultyInstaller.Install(project);
        project.Bind(project.Get<Content>().LoadOptionalConfig<HelpersConfig>() ?? new(null));
        project.Bind<HelpersExperienceSettings>();
        project.Bind<CoreFeaturesManager>();
    }

    /// <summary>Binds the boosters of one level scene.</summary>
    public static void InstallScene(DependencyContainer scene, bool hasFreeTricks = true)
    {
        HintInstaller.Install(scene);
        scene.Bind<HelpersStatistics>();
        scene.Bind<HelpersManager>().Eager();
        if (hasFreeTricks)
            scene.Bind<FreeTrickManager>().Eager();
        scene.Bind<BoosterConsumer>().Eager();
        if (Constants.Admin)
            scene.Bind<HelpersCheats>();
    }
}

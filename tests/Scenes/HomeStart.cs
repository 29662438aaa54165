using Game.FeatureUnlock;
using Game.Progression;

namespace Scenes;

/// <summary>Starts a scene's game at home, with the number on the play button.</summary>
sealed class HomeStart(DependencyContainer services, int level, bool hasFeatures)
{
    /// <param name="hasFeatures">Whether the features due at that level are unlocked, as for a player who came that far.</param>
    public static void Install(DependencyContainer services, int level, bool hasFeatures = false)
    {
        new StatesTestScene().Install(services);
        services.Bind(new HomeStart(services, level, hasFeatures)).Eager();
    }

    [EventHandler(ProfileEventSignal.LOADED, priority: int.MaxValue)]
    void OnLoaded()
    {
        var progression = services.Get<IProfileManager>().Get<ProgressionProfile>();
        progression.LevelActiveID = progression.LevelGlobalID = level - 1;
        if (hasFeatures)
            services.Get<FeatureUnlockManager>().UnlockDue(services.Get<FeatureUnlockSettings>());
    }
}

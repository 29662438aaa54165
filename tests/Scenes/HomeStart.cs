using Game.Progression;

namespace Scenes;

/// <summary>Starts a scene's game at home, with the number on the play button.</summary>
sealed class HomeStart(IProfileManager profiles, int level)
{
    public static void Install(DependencyContainer services, int level)
    {
        new StatesTestScene().Install(services);
        services.Bind<HomeStart>().From(project => new HomeStart(project.Get<IProfileManager>(), level)).Eager();
    }

    [EventHandler(ProfileEventSignal.LOADED, priority: int.MaxValue)]
    void OnLoaded()
    {
        var progression = profiles.Get<ProgressionProfile>();
        progression.LevelActiveID = progression.LevelGlobalID = level - 1;
    }
}

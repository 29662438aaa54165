using Game.Meta.Quests;

namespace Game.Testing;

/// <summary>Uses up the automatic display of the daily quests, whose window would cover the home screen.</summary>
public sealed class QuietQuests(IProfileManager profiles, DependencyContainer project)
{
    /// <summary>Lets the window open by itself, as it does for a player.</summary>
    public static void Lift(DependencyContainer project) => project.Bind(new Lifted());

    [EventHandler(GameStateEvent.CHANGED, priority: int.MinValue)]
    void OnStateChanged(Type currState)
    {
        if (
            currState == typeof(Home.MetaState)
            && !project.Has<Lifted>()
            && profiles.Get<DailyQuestProfile>() is { IsActive: true } quests
        )
            quests.LastAutoShow = TimeMachine.NowSeconds();
    }

    sealed class Lifted;
}

using Game.Competitions.Battlepass;

namespace Game.Testing;

/// <summary>Uses up the first display of each season's pass, whose screen would cover the home screen.</summary>
public sealed class QuietPass(DependencyContainer project)
{
    /// <summary>Lets the screen open by itself, as it does for a player.</summary>
    public static void Lift(DependencyContainer project) => project.Bind(new Lifted());

    [EventHandler(BattlepassEvent.INSTANCED)]
    void OnInstanced(BattlepassModel battlepass)
    {
        if (!project.Has<Lifted>())
            battlepass.Record.DisplayTimestamp = TimeMachine.NowUnixSeconds();
    }

    sealed class Lifted;
}

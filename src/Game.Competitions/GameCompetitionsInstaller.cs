using Game.Competitions.Battlepass;
using Game.Competitions.Leaderboards;
using Game.Competitions.Leagues;
using Game.Competitions.Sprints;

namespace Game.Competitions;

/// <summary>Installs leaderboards, leagues, sprints, passes and battles.</summary>
public static class GameCompetitionsInstaller
{
    public static void Install(DependencyContainer project)
    {
        LeaderboardInstaller.Install(project);
        LeaguesInstaller.Install(project);
        SprintsInstaller.Install(project);
        BattlepassInstaller.Install(project);
    }
}

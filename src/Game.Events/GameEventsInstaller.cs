using Game.Events.Bingo;
using Game.Events.LevelModes;

namespace Game.Events;

/// <summary>Installs the timed events and level modes.</summary>
public static class GameEventsInstaller
{
    public static void Install(DependencyContainer project)
    {
        LevelModesInstaller.Install(project);
        project.Bind<BingoProjectTaskController>().Eager();
    }
}

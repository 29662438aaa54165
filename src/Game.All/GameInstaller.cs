using Game.Competitions;
using Game.Economy;
using Game.Events;
using Game.Meta;
using Game.Services;

namespace Game.All;

/// <summary>Installs the whole game. It is separate from <c>Main</c> so that tests start the same game.</summary>
public static partial class GameInstaller
{
    public static void Install(DependencyContainer project)
    {
        BaseGameInstaller.Install(project);
        GameServicesInstaller.Install(project);
        GameEconomyInstaller.Install(project);
        GameMetaInstaller.Install(project);
        GameCompetitionsInstaller.Install(project);
        GameEventsInstaller.Install(project);
        if (Constants.Admin)
            InstallEditor(project);
        LauncherInstaller.Install(project);
    }

    /// <summary>Reads what takes as long as opening the window, so that both can happen at once.</summary>
    public static void Prepare(Content content)
    {
        content.ReadConfigsAhead();
        Json.PrepareRecords();
    }

    static partial void InstallEditor(DependencyContainer project);
}

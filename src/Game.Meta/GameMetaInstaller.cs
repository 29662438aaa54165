using Game.Meta.Gifts;
using Game.Meta.Home;
using Game.Meta.Identity;
using Game.Meta.LiveOps;
using Game.Meta.Quests;
using Game.Meta.Tutorials;

namespace Game.Meta;

/// <summary>Installs the home screen, the player, tutorials and quests.</summary>
public static class GameMetaInstaller
{
    public static void Install(DependencyContainer project)
    {
        MetaInstaller.Install(project);
        LiveOpsInstaller.Install(project);
        project.Bind<CornerWidgetProvider>().Eager();
        QuestFeaturesInstaller.Install(project);
        GiftsInstaller.Install(project);
        StandstillHint.Install(project);
    }
}

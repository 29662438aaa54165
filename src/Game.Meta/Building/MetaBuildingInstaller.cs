using Kernel.Animations;

namespace Game.Meta.Building;

static class MetaBuildingInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<MetaBuildingBalanceConfig>().From(s => s.Get<Content>().LoadConfig<MetaBuildingBalanceConfig>());
        project.Bind<MetaConveyorConfig>().From(s => s.Get<Content>().LoadConfig<MetaConveyorConfig>());
        project.Bind<MetaSoundConfig>().From(s => s.Get<Content>().LoadConfig<MetaSoundConfig>());
        project.Bind<StageFiles>();
        project.Bind(new ProfileBackup(ProfileBackupManager.META_BUILDING_BACKUP_NAME, typeof(MetaBuildingProfile)));
    }

    public static void InstallScene(DependencyContainer state)
    {
        state.Bind<MetaBuildingManager>().Eager();
        state.Bind<MetaViewManager>().Eager();
        state.Bind<MetaGridController>().Eager();
        state.Bind<MetaConveyorController>().Eager();
        state.Bind<AnimationGraphController>().Eager();
        if (Constants.Admin)
            state.Bind<MetaBuildingCheatProvider>();
    }
}

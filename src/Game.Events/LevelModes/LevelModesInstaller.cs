using Game.Events.DailyLevels;
using Game.Events.PictureGallery;
using Game.Events.StepsLimit;

namespace Game.Events.LevelModes;

static class LevelModesInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<LevelModePayments>();
        project.Bind<LevelModeStateEnterHandler>();
        project.AddLevelMode<DailyLevelsCoreState, DailyLevelsStateParams>(DailyLevelsCoreState.Install);
        project.AddLevelMode<StepsLimitCoreState, StepsLimitStateParams>(StepsLimitCoreState.Install);
        project.AddLevelMode<PictureBoxCoreState, PictureBoxStateParams>(PictureBoxCoreState.Install);
        project.Bind<GalleryLevelsRepository>();
        project.Bind<PictureGalleryTracker>();
    }
}

namespace Game.Meta.Quests;

static class QuestFeaturesInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.AddItems(QuestItems.All);
        QuestArt.AddIcons(project.Get<AssetRegistry>());
        project.Bind<QuestCatalog>();
        project.Bind<DailyQuestProjectTaskController>().Eager();
        project.Bind<WeeklyQuestTracker>();
        InstallDaily(project);
    }

    static void InstallDaily(DependencyContainer project)
    {
        if (project.Get<Content>().LoadOptionalConfig<DailyQuestConfig>() is not { } config || !config.Validate())
            return;
        project
            .Bind<DailyQuestSettings>()
            .From(services => new DailyQuestSettings(config, services.Get<QuestCatalog>()));
        project.Bind<DailyQuestPointProvider>();
        project.Bind<DailyQuestTracker>();
        project.Bind<DailyQuestTaskManager>().Eager();
        project.Bind<DailyQuestProgressModel>();
        project.Bind(
            new HomeServices(state =>
            {
                state.Bind<DailyQuestMetaManager>().Eager();
                if (Constants.Admin)
                    state.Bind<DailyQuestCheatProvider>();
            })
        );
    }
}

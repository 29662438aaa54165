namespace Game.Meta.Quests;

static class QuestFeaturesInstaller
{
    public static void Install(Container project)
    {
        project.Bind<DailyQuestProjectTaskController>().Eager();
    }
}

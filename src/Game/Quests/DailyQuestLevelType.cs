namespace Game.Quests;

public enum DailyQuestLevelType
{
    /// <summary>Matches every type in a configuration. Results never carry it.</summary>
    Any = 0,

    /// <summary>The main numbered levels.</summary>
    Saga = 1,
    DailyLevels = 2,
    StepsLimit = 3,
}

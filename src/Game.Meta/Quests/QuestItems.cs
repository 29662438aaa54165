using Game.Items;

namespace Game.Meta.Quests;

/// <summary>The points that quests pay. The GUIDs are stored in saves and configurations.</summary>
public static class QuestItems
{
    public static readonly Item DailyPoints = GameItems.Create(
        "3d0c8f6e51a74b0c9d2e7a41b6f3c901",
        "DailyQuestPoints",
        QuestArt.Star
    );

    public static readonly Item WeeklyDayPoints = GameItems.Create(
        "7be41a92c05d4e38a1f6d93c28e7b402",
        "WeeklyQuestDayPoints",
        QuestArt.Arrow
    );

    public static readonly Item WeeklyPoints = GameItems.Create(
        "a95f27d3e8b1463f8c04e6b17d52a803",
        "WeeklyQuestWeekPoints",
        QuestArt.Medal
    );

    public static IReadOnlyList<Item> All => [DailyPoints, WeeklyDayPoints, WeeklyPoints];

    /// <summary>Makes a handful of each item fly to its bar.</summary>
    public static ProjectileConfig ProjectilesOf(params IEnumerable<ItemReference> items) =>
        new(
            new ProjectileGroup(
                ProjectileGroup.UIMask,
                null,
                [.. items.Select(item => new ProjectileItem(item) { Limit = new(1, 5), Sound = new("sounds/fly") })]
            )
        );
}

namespace Game.Quests;

/// <summary>The player has spent an item, or used one for free.</summary>
/// <param name="Pack">The item with a negative amount.</param>
[JsonPolymorph]
public sealed record DailyQuestSpendItemTaskResult(IPack Pack) : IQuestResult;

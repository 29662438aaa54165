namespace Game.Quests;

/// <summary>Something the player did that a quest may count.</summary>
public interface IQuestResult;

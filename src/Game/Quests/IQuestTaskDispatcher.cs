namespace Game.Quests;

public interface IQuestTaskDispatcher
{
    void DispatchResult(IQuestResult result);
}

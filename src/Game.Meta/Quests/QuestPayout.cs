using Game.Quests;

namespace Game.Meta.Quests;

/// <summary>The feature that pays for finished quests.</summary>
public interface IQuestRewardProvider
{
    /// <summary>Returns the points that the quest pays.</summary>
    int GetReward(IQuestModel quest);

    /// <summary>Pays a finished quest and marks it as collected.</summary>
    /// <param name="context">Where and when the points fly.</param>
    void CollectQuestReward(IQuestModel quest, TransactionContext context);
}

/// <summary>Pays the points of finished quests, the same amount into each bar.</summary>
sealed class QuestPayout(
    string source,
    ItemManager items,
    RewardManager rewards,
    params IReadOnlyList<QuestProgressModel> bars
)
{
    public void Collect(IQuestModel quest, int points, TransactionContext context)
    {
        var reward = Reward.Of(PacksOf(points));
        rewards.StoreAndApply(new(TransactionType.Game, PayloadGenerator.Generate(), reward, source, context));
        quest.Collect();
    }

    /// <summary>Pays every uncollected quest without flights, events or analytics.</summary>
    public void CollectInstantly(QuestSetRecord record, IQuestRewardSettings settings)
    {
        while (record.Uncollected.FirstOrDefault() is { } quest)
        {
            quest.Collected = true;
            items.Apply(new(TransactionType.Game, PacksOf(settings.GetReward(quest.Difficulty)), source));
        }
    }

    IEnumerable<IPack> PacksOf(int points) => bars.Select(bar => new ConsumablePack(bar.PointItem, points));
}

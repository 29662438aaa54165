using Game.Quests;

namespace Game.Meta.Quests;

/// <summary>What the window and the widget need of the daily quests or the weekly quest.</summary>
public interface IQuestFeature : IQuestRewardProvider
{
    IReadOnlyList<IQuestModel> Quests { get; }

    /// <summary>Brings play time up to date and opens the window.</summary>
    /// <param name="isAuto">Whether the game opens it instead of the player.</param>
    IUILifecycle ShowWindow(bool isAuto);

    /// <summary>Called when the window has finished opening.</summary>
    void OnWindowShown(bool isAuto);
}

public static class QuestFeatureExtensions
{
    /// <summary>Returns the number of finished quests whose points the window will pay.</summary>
    public static int GetUncollectedQuestsCount(this IQuestFeature feature) =>
        feature.Quests.Count(quest => quest is { IsCompleted: true, IsCollected: false });
}

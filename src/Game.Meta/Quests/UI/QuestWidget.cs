using Engine.Graphics;
using Game.Quests;
using Game.Widgets;

namespace Game.Meta.Quests;

sealed class QuestWidgetModel(IQuestFeature feature, string template, string root, string instanceID, int order)
    : UIModuleInjection(template, root, instanceID, order)
{
    public IQuestFeature Feature => feature;
}

/// <summary>Shows the time left and the number of finished quests whose points wait.</summary>
abstract class QuestWidget(Tone tone, Sprite emblem) : WidgetModule<QuestWidgetModel>
{
    readonly WidgetFace _face = new(tone, emblem);

    protected abstract long GetSecondsLeft();

    protected override Element Build() => _face;

    protected override Task OnInitialize(CancellationToken ct)
    {
        _face.Clicked = () => Injection.Feature.ShowWindow(isAuto: false);
        _face.SetCountdown(GetSecondsLeft, CountdownChip.Format);
        UpdateStatus();
        return Task.CompletedTask;
    }

    [EventHandler(DailyQuestEvent.QUEST_COMPLETED)]
    [EventHandler(DailyQuestEvent.QUEST_COLLECTED)]
    [EventHandler(DailyQuestEvent.QUESTS_UPDATED)]
    void UpdateStatus()
    {
        var count = Injection?.Feature.GetUncollectedQuestsCount() ?? 0;
        _face.Look = count > 0 ? WidgetLook.Claim : WidgetLook.Running;
        _face.SetBadge(count);
    }
}

sealed class DailyQuestWidget() : QuestWidget(EventLook.Quests.Tone, QuestArt.DailyEmblem)
{
    protected override long GetSecondsLeft() => QuestDay.SecondsLeft;
}

sealed class WeeklyQuestWidget() : QuestWidget(Toy.Lilac, QuestArt.WeeklyEmblem)
{
    protected override long GetSecondsLeft() => ((WeeklyQuestModel)Injection.Feature).GetWeekResetEstimatedTime();
}

using System.Diagnostics.CodeAnalysis;
using Game.Bank;
using Game.Quests;

namespace Game.Meta.Quests;

// The daily draw and the paid refresh.
public sealed partial class WeeklyQuestModel
{
    [Inject]
    readonly IBankManager _bank = null!;

    public bool TryGetRefreshPrice([NotNullWhen(true)] out ConsumablePack? price) =>
        config.RefreshSettings.TryGetRefreshPrice(record.RefreshCount, out price);

    /// <summary>Replaces the finished quests for a price. Opens the shop if the player cannot pay.</summary>
    /// <returns><c>false</c> if nothing was paid or changed.</returns>
    public bool TryRefreshCompletedQuests()
    {
        if (!TryGetRefreshPrice(out var price) || record.NeedsDraw)
            return false;
        var draw = CreateDraw();
        draw.Chosen.UnionWith(record.Quests.Select(quest => quest.Reference).OfType<QuestReference>());
        var finished = FinishedSlots();
        var changes = Redraw(draw, finished);
        if (changes.Count == 0)
            return false;
        if (!items.Apply(new(TransactionType.Game, price.With(-price.Amount), "weeklyquest_reset")))
        {
            _bank.TryShowForShortfall(Source).Forget();
            return false;
        }
        _tracker.Track("weekly_quest_reset");

        // The payment itself can finish a quest.
        changes.AddRange(Redraw(draw, FinishedSlots().Except(finished)));
        _payout.CollectInstantly(record, config.Settings);
        changes.ForEach(Place);
        if (!record.Quests.Any(IsUpTimeQuest))
            record.StartTasks(sessions);
        record.RefreshCount++;
        AnnounceQuests();
        return true;
    }

    /// <summary>Drops the day's quests and points, and draws today's.</summary>
    void UpdateQuests()
    {
        record.CurrentDay = Today;
        ClearDay();

        var draw = CreateDraw();
        var undealt = config.QuestSelectionDifficulties.ToList();
        var picks = new List<(int Slot, QuestReference Quest)>();
        foreach (var template in config.QuestSelectionTemplates)
        {
            var type = template.PickType();
            var difficulty = (undealt.Count > 0 ? undealt : config.QuestSelectionDifficulties).Random();
            if (config.GetRandomQuest(type, difficulty, draw.Chosen) is not { } quest)
                continue;
            undealt.Remove(difficulty);
            draw.Chosen.Add(quest);
            picks.Add((record.Quests.Count, quest));
            record.AddQuest(new(null, difficulty, QuestDay.EndOf(record.CurrentDay)));
        }
        Fill(draw, picks).ForEach(Place);

        record.StartTasks(sessions);
        record.IsQuestGranted = true;
        AnnounceQuests();
    }

    void ClearDay()
    {
        record.ClearQuests();
        record.IsQuestGranted = false;
        InitializeQuests();
        DailyProgressModel.ClearProgress();
    }

    void AnnounceQuests()
    {
        InitializeQuests();
        Dispatcher.Dispatch(new DailyQuestEvent(DailyQuestEvent.QUESTS_UPDATED));
    }

    QuestDraw CreateDraw() => new(Name, Checker, config.GetQuest, QuestDay.EndOf(record.CurrentDay));

    List<int> FinishedSlots() => record.Quests.FindAllIndexes(quest => quest.Complete);

    bool IsUpTimeQuest(QuestRecord quest) => quest.Reference is not null && quest.Reference == config.UpTimeQuest;

    /// <summary>Draws a new quest for each slot, from the template at the slot's own index.</summary>
    List<(int Slot, QuestRecord Quest)> Redraw(QuestDraw draw, IEnumerable<int> slots)
    {
        var picks = new List<(int, QuestReference)>();
        foreach (var slot in slots.Where(slot => slot < config.QuestSelectionTemplates.Count))
        {
            var type = config.QuestSelectionTemplates[slot].PickType();
            if (config.GetRandomQuest(type, record.Quests[slot].Difficulty, draw.Chosen) is not { } quest)
                continue;
            draw.Chosen.Add(quest);
            picks.Add((slot, quest));
        }
        return Fill(draw, picks);
    }

    /// <summary>Creates the picked quests, and replaces those that cannot be done by quests of any type.</summary>
    List<(int Slot, QuestRecord Quest)> Fill(QuestDraw draw, List<(int Slot, QuestReference Quest)> picks)
    {
        var filled = new List<(int, QuestRecord)>();
        foreach (var (slot, pick) in picks)
        {
            var difficulty = record.Quests[slot].Difficulty;
            if ((draw.TryCreate(pick, difficulty) ?? FindReplacement(draw, difficulty)) is { } quest)
                filled.Add((slot, quest));
        }
        return filled;
    }

    QuestRecord? FindReplacement(QuestDraw draw, QuestDifficulty difficulty)
    {
        var candidates = config.EntriesOf(difficulty).Select(entry => entry.Quest!).ToList();
        if (candidates.Count == 0)
            Log.Warning($"[WeeklyQuest] No replacement quest found for difficulty {difficulty}");
        return draw.TryReplace(candidates, difficulty);
    }

    void Place((int Slot, QuestRecord Quest) change)
    {
        record.ReplaceQuest(change.Slot, change.Quest);
        _tracker.Track("weekly_quest_task_initiate", config.GetQuest(change.Quest.Reference)!, change.Quest.Difficulty);
    }
}

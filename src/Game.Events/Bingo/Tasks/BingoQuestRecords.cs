using Game.Quests;
using Newtonsoft.Json;

namespace Game.Events.Bingo;

[JsonPolymorph]
class BingoQuestRecord(QuestReference? reference, QuestDifficulty difficulty, long finishTimestamp)
    : QuestRecord(reference, difficulty, finishTimestamp);

[JsonPolymorph]
sealed class BingoItemAccumulationQuestRecord(
    QuestReference? reference,
    QuestDifficulty difficulty,
    long finishTimestamp
) : BingoQuestRecord(reference, difficulty, finishTimestamp)
{
    /// <summary>The balance before the first counted transaction; negative until there is one.</summary>
    [JsonProperty("StartBalance")]
    public int StartBalance
    {
        get;
        set => Set(ref field, value);
    } = -1;
}

[JsonPolymorph]
sealed class BingoLevelCompleteWithoutExitQuestRecord(
    QuestReference? reference,
    QuestDifficulty difficulty,
    long finishTimestamp
) : BingoQuestRecord(reference, difficulty, finishTimestamp)
{
    /// <summary>The start of the session in which the progress was made.</summary>
    [JsonProperty("SessionTimestamp")]
    public long SessionTimestamp
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
sealed class BingoLevelPlayUniqueMechanicsQuestRecord(
    QuestReference? reference,
    QuestDifficulty difficulty,
    long finishTimestamp
) : BingoQuestRecord(reference, difficulty, finishTimestamp)
{
    /// <summary>The mechanics met so far, in order.</summary>
    [JsonProperty("UniqueMechanics", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public IReadOnlyList<string> UniqueMechanics
    {
        get;
        set => Set(ref field, value ?? []);
    } = [];
}

[JsonPolymorph]
sealed class BingoLoginDaysRecord(QuestReference? reference, QuestDifficulty difficulty, long finishTimestamp)
    : BingoQuestRecord(reference, difficulty, finishTimestamp)
{
    /// <summary>The last local day that was counted.</summary>
    [JsonProperty("LastLoginDay")]
    public long LastLoginDay
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
sealed class BingoUnlimitedItemEarnQuestRecord(
    QuestReference? reference,
    QuestDifficulty difficulty,
    long finishTimestamp
) : BingoQuestRecord(reference, difficulty, finishTimestamp)
{
    /// <summary>The seconds of unlimited use earned so far.</summary>
    [JsonProperty("AccumulatedPeriod")]
    public long AccumulatedPeriod
    {
        get;
        set => Set(ref field, value);
    }
}

/// <summary>A quest whose progress follows from other fields of its record.</summary>
interface IBingoProgressSource
{
    /// <summary>Rewrites those fields to match a progress that the admin panel has set.</summary>
    void MatchProgress();
}

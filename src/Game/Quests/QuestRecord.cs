using Newtonsoft.Json;

namespace Game.Quests;

/// <summary>The saved progress of one quest.</summary>
public interface IQuestRecord
{
    QuestReference? Reference { get; }
    QuestDifficulty Difficulty { get; }
    int Progress { get; set; }

    /// <summary>The progress last shown to the player.</summary>
    int LastProgress { get; set; }

    /// <summary>The last second in which results count, as returned by <see cref="TimeMachine.NowSeconds"/>.</summary>
    long FinishTimestamp { get; set; }

    bool Complete { get; set; }
    bool Collected { get; set; }
}

/// <inheritdoc cref="IQuestRecord"/>
[JsonPolymorph]
public class QuestRecord(QuestReference? reference, QuestDifficulty difficulty, long finishTimestamp)
    : ProfileRecord,
        IQuestRecord
{
    [JsonProperty("Reference")]
    public QuestReference? Reference { get; private set; } = reference;

    [JsonProperty("Difficulty")]
    public QuestDifficulty Difficulty { get; private set; } = difficulty;

    [JsonProperty("Progress")]
    public int Progress
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("LastProgress")]
    public int LastProgress
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("FinishTimestamp")]
    public long FinishTimestamp
    {
        get;
        set => Set(ref field, value);
    } = finishTimestamp;

    [JsonProperty("Complete")]
    public bool Complete
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Collected")]
    public bool Collected
    {
        get;
        set => Set(ref field, value);
    }
}

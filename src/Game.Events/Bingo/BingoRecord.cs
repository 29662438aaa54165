using System.ComponentModel.DataAnnotations;
using Game.Meta.LiveOps;
using Game.Quests;
using Game.Score;
using Newtonsoft.Json;

namespace Game.Events.Bingo;

[JsonPolymorph]
sealed class BingoRecord : LiveEventRecord
{
    [JsonProperty("StartTimestamp")]
    public override long ActivateTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    [JsonIgnore]
    public override ItemProfile ItemProfile { get; init; } = new();

    [JsonIgnore]
    public override ScoreProfile ScoreProfile { get; init; } = new();

    /// <summary>The preset of the board, or -1 before it is dealt.</summary>
    [JsonProperty("PresetIndex"), Range(-1, 1_000_000)]
    public int PresetIndex
    {
        get;
        set => Set(ref field, value);
    } = -1;

    /// <summary>Whether a line is full and its prize has not been stored.</summary>
    [JsonProperty("RewardedPending")]
    public bool RewardedPending
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Cells", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public IReadOnlyList<BingoCellRecord> Cells
    {
        get;
        set => Set(ref field, value ?? []);
    } = [];
}

[JsonPolymorph]
sealed class BingoCellRecord(int index, QuestRecord quest, int target, bool unlocked, int number) : ProfileRecord
{
    /// <summary>The cell's position in the preset.</summary>
    [JsonProperty("Index"), Count]
    public int Index { get; private set; } = index;

    [JsonProperty("Quest"), JsonConverter(typeof(JsonConverterPolymorphic<QuestRecord>))]
    public QuestRecord Quest { get; private set; } = quest;

    [JsonProperty("Target"), Count]
    public int Target { get; private set; } = target;

    [JsonProperty("Unlocked")]
    public bool Unlocked
    {
        get;
        private set => Set(ref field, value);
    } = unlocked;

    /// <summary>Whether the player has seen the cell's key being used.</summary>
    [JsonProperty("KeyActivated")]
    public bool KeyActivated
    {
        get;
        private set => Set(ref field, value);
    }

    /// <summary>The adverts watched to open the cell.</summary>
    [JsonProperty("AdsCounter"), Count]
    public int AdsCounter
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The number shown on the cell.</summary>
    [JsonProperty("Number"), Count]
    public int Number { get; private set; } = number;

    /// <summary>Whether the cell counts for a line. A finished quest behind a lock does not.</summary>
    public bool EffectiveCompleted => Unlocked && Quest is { Complete: true };

    /// <returns><c>false</c> if the cell was already open.</returns>
    public bool TryUnlock()
    {
        var wasLocked = !Unlocked;
        Unlocked = true;
        return wasLocked;
    }

    /// <returns><c>false</c> if the key was already marked.</returns>
    public bool TryMarkKeyActivated()
    {
        var wasUnused = !KeyActivated;
        KeyActivated = true;
        return wasUnused;
    }
}

/// <summary>The last run number of each configuration. It outlives the campaigns, so that the presets take turns.</summary>
[JsonPolymorph]
sealed class BingoIterationRecord : ProfileRecord
{
    [JsonProperty("Iterations")]
    readonly Dictionary<string, int> _iterations = [];

    public int GetNumber(AssetReference reference) => _iterations.GetValueOrDefault(reference.ToString());

    public int Next(AssetReference reference)
    {
        SetDirty();
        return _iterations[reference.ToString()] = GetNumber(reference) + 1;
    }
}

using static Game.Events.Flasks.FlasksShelfSegmentState;

namespace Game.Events.Flasks;

/// <summary>What the check of a full shelf has changed, for the screen to replay.</summary>
/// <param name="Reward">The stored prize, or <c>null</c> if the shelf was wrong.</param>
sealed record FlasksOutcome(FlasksShelfRecord Shelf, RewardModel? Reward, bool IsLastStage);

// The rules. Every move changes all of its records in one frame, so that it is saved whole or not at all.
sealed partial class FlasksModel
{
    public const string MoveSource = "flasks",
        StageRewardSource = "magic_flasks_stage_reward",
        FinalRewardSource = "magic_flasks_complete";

    /// <summary>The name under which quests count solved stages.</summary>
    const string StageCounter = "Flasks.Stage";

    Random _random = null!;

    /// <summary>The stages of the current loop.</summary>
    public IReadOnlyList<FlasksStageConfig> Stages =>
        record.LoopIndex > 0 && config.Balance.LoopStages.Count > 0 ? config.Balance.LoopStages : config.Balance.Stages;

    public FlasksStageRecord? CurrentStage => record.CurrentStage;
    public int CurrentStageIndex => CurrentStage?.Index ?? -1;

    /// <summary>The number of solved stages in the current loop.</summary>
    public int SolvedStages => CurrentStage is { } stage ? stage.Index + (stage.IsComplete ? 1 : 0) : 0;

    public bool IsRestartDue => IsLastStageCompleted() && !record.Restarted;

    /// <summary>A window that is open when the event ends keeps the model alive, and may be played on.</summary>
    bool CanPlay => IsStarted && !IsDisposed;

    FlasksShelfRecord? OpenShelf =>
        CanPlay && CurrentStage?.Shelves is [{ IsComplete: false } shelf, ..] ? shelf : null;

    public bool IsLastStage() => CurrentStageIndex + 1 == Stages.Count;

    public bool IsLastStageCompleted() => IsLastStage() && CurrentStage is { IsComplete: true };

    /// <summary>Returns the current stage's configuration, or the first one's if there is no stage yet.</summary>
    public FlasksStageConfig GetCurrentStage() => Stages[Math.Max(0, CurrentStageIndex)];

    /// <summary>Returns whether a stage has the fixed order that the tutorial explains.</summary>
    public bool IsTutorialStage(int index) => index == 0 && !_manager.IsTutorialCompleted;

    public void CreateNextStage()
    {
        if (!IsLastStage())
            CreateStage(CurrentStageIndex + 1);
    }

    /// <summary>Replaces the current stage with a fresh one.</summary>
    public void ForceStage(int index)
    {
        CreateStage(Math.Clamp(index, 0, Stages.Count - 1));
        Raise(FlasksActionEvent.FORCE_REFRESH);
    }

    /// <summary>Pays for a flask of the pool and sets it on the first empty segment.</summary>
    /// <returns>The index of that segment, or -1 if nothing has changed.</returns>
    public int Place(int entryIndex)
    {
        if (OpenShelf is not { IsFull: false } shelf)
        {
            Log.Warning("[Flasks] Unable to find available shelf!");
            return -1;
        }
        var flask = CurrentStage!.Entries[entryIndex];
        if (flask.IsUsed || !ConsumeCurrency(MoveSource, 1))
            return -1;
        var index = Array.FindIndex(shelf.Entries, entry => entry.State == Default);
        var segment = shelf.Entries[index];
        Log.Info($"[Flasks] ShelfIndex: 0; ShelfSegmentIndex: {index}");
        Log.Info("[Flasks] Place from Entries to Shelf ^");
        RefreshStageEntry(entryIndex, isUsed: true);
        LogMove(segment, entryIndex, index);
        segment.Id = flask.Id;
        segment.EntryIndex = entryIndex;
        segment.State = Unknown;
        Track("magic_flasks_placed", ("correct", segment.IsCorrect));
        Raise(FlasksActionEvent.ENTRY_PLACED);
        return index;
    }

    /// <summary>Returns an unchecked flask to the pool and refunds it.</summary>
    public bool TakeBack(FlasksShelfEntryRecord segment)
    {
        if (segment.State != Unknown || OpenShelf?.Entries.Contains(segment) != true)
            return false;
        Log.Info("[Flasks] Place from Shelf to Entries v");
        RefreshStageEntry(segment.EntryIndex, isUsed: false);
        LogMove(segment, 0, Array.IndexOf(OpenShelf.Entries, segment));
        segment.State = Default;
        segment.EntryIndex = 0;
        RefillCurrency(MoveSource, 1);
        return true;
    }

    /// <summary>Marks each flask of a full shelf as right or wrong.</summary>
    /// <returns>The shelf, or <c>null</c> if no full shelf is in play.</returns>
    public FlasksShelfRecord? CheckShelf()
    {
        if (OpenShelf is not { IsFull: true } shelf)
            return null;
        foreach (var segment in shelf.Entries)
            segment.State = segment.IsCorrect ? Correct : Incorrect;
        return shelf;
    }

    /// <summary>Checks and closes a full shelf. A right one pays and begins the next stage; a wrong one is followed by another.</summary>
    /// <returns><c>null</c> if no full shelf is in play.</returns>
    public FlasksOutcome? ResolveShelf()
    {
        if (CheckShelf() is not { } shelf)
            return null;
        Log.Info("[Flasks] Shelf Index:0: IsCompleted:True");
        shelf.IsComplete = true;
        if (shelf.IsCorrect)
            return CompleteStage(shelf);
        InheritShelf(shelf);
        return new(shelf, null, IsLastStage: false);
    }

    /// <summary>Replaces the pool with one of the same size.</summary>
    public void RefreshStageEntries(FlasksEntryRecord[] entries)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(entries.Length, CurrentStage!.Entries.Length);
        foreach (var (index, (old, flask)) in CurrentStage.Entries.Zip(entries).Index())
            Log.Info($"[Flasks] Entry Index:{index}: {old.Id} => {flask.Id}; {old.IsUsed} => {flask.IsUsed}");
        CurrentStage.Entries = entries;
    }

    static void LogMove(FlasksShelfEntryRecord segment, int entryIndex, int index) =>
        Log.Info($"[Flasks.ShelfView] EntryIndex: {segment.EntryIndex} => {entryIndex}; SegmentIndex: {index}");

    FlasksOutcome CompleteStage(FlasksShelfRecord shelf)
    {
        var isLast = IsLastStage();
        var payload = PayloadGenerator.Generate();
        var source = isLast ? FinalRewardSource : StageRewardSource;
        var reward = new RewardModel(TransactionType.Game, payload, GetCurrentStage().Reward, source);
        _rewards.Store(reward);
        Track("magic_flasks_stage", ("attempt", CurrentStage!.Shelves.Length), ("payload", payload));
        Dispatcher.Dispatch(new EventCounterEvent(StageCounter, 1));
        CreateNextStage();
        return new(shelf, reward, isLast);
    }

    void InheritShelf(FlasksShelfRecord shelf)
    {
        foreach (var segment in shelf.Entries.Where(segment => !segment.IsCorrect))
            RefreshStageEntry(segment.EntryIndex, isUsed: false);
        var segments = shelf.Entries.Select(segment => new FlasksShelfEntryRecord
        {
            TargetId = segment.TargetId,
            Id = segment.Id,
            EntryIndex = segment.EntryIndex,
            State = segment.IsCorrect ? Correct : Default,
        });
        CurrentStage!.Shelves = [new() { Entries = [.. segments] }, .. CurrentStage.Shelves];
        Log.Info($"[Flasks] New shelves inherited! Size: {CurrentStage.Shelves.Length}");
        foreach (var segment in shelf.Entries.Where(segment => !segment.IsCorrect))
            segment.EntryIndex = 0;
    }

    void RefreshStageEntry(int index, bool isUsed)
    {
        var flask = CurrentStage!.Entries[index];
        Log.Info($"[Flasks] Entry Index:{index}: {flask.IsUsed} => {isUsed}");
        flask.IsUsed = isUsed;
    }

    void EnsureStage()
    {
        if (CurrentStage == null)
        {
            RefreshSeed();
            record.Restarted = false;
        }
        // A solved stage has a successor only if the list has grown since it was saved.
        if (CurrentStage is null or { IsComplete: true })
            CreateNextStage();
        else if (!CurrentStage.IsValid)
            CreateStage(CurrentStageIndex);
    }

    void RefreshSeed()
    {
        if (CanPlay)
            _random = new(++record.Seed);
    }

    void CreateStage(int index)
    {
        if (!CanPlay)
            return;
        var kinds = config.Balance.Entries.Take(Stages[index].Goal).Select(entry => entry.Id).ToArray();
        var order =
            IsTutorialStage(index) && kinds is [var first, var second, .. var rest]
                ? [first, .. rest, second]
                : Shuffle([.. kinds]);
        record.CurrentStage = new()
        {
            Index = index,
            Entries = [.. kinds.Select(id => new FlasksEntryRecord { Id = id })],
            Shelves = [new() { Entries = [.. order.Select(id => new FlasksShelfEntryRecord { TargetId = id })] }],
        };
    }

    byte[] Shuffle(byte[] kinds)
    {
        for (var i = 0; i < kinds.Length - 1; i++)
        {
            var j = _random.Next(i, kinds.Length);
            (kinds[i], kinds[j]) = (kinds[j], kinds[i]);
        }
        return kinds;
    }
}

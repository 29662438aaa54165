using Game.Quests;

namespace Game.Events.Bingo;

// The board: dealing it, counting results, and finding lines.
sealed partial class BingoModel : IQuestTracker
{
    BingoCellModel[] _cells = [];

    /// <summary>The cells, row by row.</summary>
    public IReadOnlyList<BingoCellModel> Cells => _cells;

    /// <summary>The lines as they are, whether or not the player has seen them.</summary>
    public BingoLineState ActualLineState { get; private set; } = BingoLineState.EMPTY;

    public bool HasCompletedLine => ActualLineState.HasCompletedLine;

    public BingoPresetConfig GetPreset() => config.Presets[GetActivePresetIndex()];

    public int GetActivePresetIndex() =>
        config.Presets.Get(record.PresetIndex) != null
            ? record.PresetIndex
            : Math.Max(0, record.Number - 1) % config.Presets.Count;

    /// <summary>Returns the lines as the player last saw them.</summary>
    public BingoLineState GetVisualLineState() =>
        ResolveLines(cell => cell.DisplayState == BingoCellDisplayState.Completed);

    /// <summary>Returns the keys that have opened a lock and have not been seen flying.</summary>
    public List<BingoUnlockTransition> GetVisualUnlockTransitions() =>
        [
            .. from cell in _cells
            where cell is { IsCompleted: true, IsKeyActivated: false, LockTarget.IsUnlocked: true }
            select new BingoUnlockTransition(cell.Index, cell.LockTarget!.Index),
        ];

    /// <summary>Offers a result to every cell, locked or not. A finished quest sends a result that re-enters here.</summary>
    public void HandleQuestResult(IQuestResult result)
    {
        if (!IsActive)
            return;
        var hasChanged = false;
        foreach (var cell in _cells)
        {
            var before = cell.Quest.GetProgress();
            if (!cell.Quest.TryApply(result))
                continue;
            hasChanged |= cell.Quest.GetProgress() != before;
            if (cell.Quest.IsCompleted)
                quests.DispatchResult(new BingoCompleteBingoQuestsTaskResult());
        }
        if (!hasChanged)
            return;
        ResolveBoard();
        if (!IsSilent)
            SetBadge(true);
    }

    void IQuestTracker.TrackComplete(IQuestConfig quest, QuestDifficulty difficulty) =>
        Track("bingo_task_complete", ("task_id", quest.AnalyticsId), ("target", quest.GetTarget(difficulty)));

    void IQuestTracker.TrackCollect(IQuestConfig quest, QuestDifficulty difficulty) { }

    /// <summary>Creates the cells, on a new board unless the saved one fits its preset.</summary>
    void InitializeBoard()
    {
        if (!FitsPreset())
            Deal();
        var preset = GetPreset();
        _cells = [.. record.Cells.Select(cell => CreateCell(cell, preset.Cells[cell.Index]))];
        foreach (var locked in _cells.Where(cell => cell.Config.IsLocked))
        {
            locked.KeySource = Array.Find(_cells, cell => cell.Config.KeyId == locked.Config.LockId);
            locked.KeySource?.LockTarget = locked;
        }
        ActualLineState = ResolveLines(cell => cell.IsCompleted);
    }

    bool FitsPreset() =>
        config.Presets.Get(record.PresetIndex) is { } preset
        && record.Cells.Count == preset.CellCount
        && record
            .Cells.Index()
            .All(saved =>
                saved.Item?.Index == saved.Index
                && preset.Cells[saved.Index].Quest.Task!.RecordType.IsInstanceOfType(saved.Item.Quest)
            );

    void Deal()
    {
        if (record.Cells.Count > 0)
            Log.Warning($"[Bingo] {ID} - The saved board does not fit preset {record.PresetIndex} and is dealt anew");
        record.PresetIndex = GetActivePresetIndex();
        var finish = TimeMachine.ToLocalSeconds(FinishTimestamp);
        var numbers = Enumerable.Range(1, BingoPresetConfig.MaxNumber).ToList().Shuffle();
        var cells = GetPreset().Cells;
        record.Cells =
        [
            .. cells.Select(
                (cell, i) => new BingoCellRecord(i, CreateQuest(cell), cell.Target, !cell.IsLocked, numbers[i])
            ),
        ];
        foreach (var cell in cells.Where(cell => !cell.IsLocked))
            TrackTaskUnlock(cell);

        QuestRecord CreateQuest(BingoCellConfig cell) =>
            (QuestRecord)Activator.CreateInstance(cell.Quest.Task!.RecordType, null, QuestDifficulty.Common, finish)!;
    }

    BingoCellModel CreateCell(BingoCellRecord cell, BingoCellConfig cellConfig)
    {
        var quest = (IQuestModel)Services.Create(cellConfig.Quest.Task!.ModelType);
        quest.Initialize(new BingoCellQuestConfig(cellConfig.Quest, cell.Target), cell.Quest, this);
        return new(quest, cell, cellConfig);
    }

    /// <summary>Opens every lock whose key is completed, also in chains, and completes the run on a full line.</summary>
    void ResolveBoard(bool hasChanged = false)
    {
        while (Array.Find(_cells, cell => cell is { IsUnlocked: false, KeySource.IsCompleted: true }) is { } opened)
            hasChanged |= Unlock(opened);
        var before = ActualLineState;
        ActualLineState = ResolveLines(cell => cell.IsCompleted);
        if (hasChanged || !ActualLineState.HasSameCompletedCellIndexes(before))
            Dispatcher.Dispatch(new BingoEvent(BingoEvent.BOARD_UPDATED, this));
        if (HasCompletedLine)
            Complete();
    }

    BingoLineState ResolveLines(Func<BingoCellModel, bool> isCompleted) =>
        BingoLineResolver.Resolve(GetPreset().BoardSize, _cells.Where(isCompleted).Select(cell => cell.Index));

    bool Unlock(BingoCellModel cell)
    {
        if (!cell.Record.TryUnlock())
            return false;
        TrackTaskUnlock(cell.Config);
        return true;
    }

    void TrackTaskUnlock(BingoCellConfig cell) =>
        Track("bingo_task_unlock", ("task_id", cell.Quest.AnalyticsId), ("target", cell.Target));
}

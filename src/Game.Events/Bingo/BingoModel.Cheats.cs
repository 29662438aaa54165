namespace Game.Events.Bingo;

// The controls of the admin panel.
sealed partial class BingoModel
{
    public override IEnumerable<CheatItem> BuildCheats()
    {
        if (!IsStarted)
            return [];
        var board = new CheatItem.Container(BuildCellCheats());
        var presets = new CheatItem.Dropdown(NumbersTo(config.Presets.Count), $"{GetActivePresetIndex() + 1}", number =>
        {
            record.PresetIndex = int.Parse(number) - 1;
            record.Cells = [];
            InitializeBoard();
            board.Update(BuildCellCheats());
            ResolveBoard(hasChanged: true);
            return number;
        });
        return [presets.SetTitle("Preset"), board];
    }

    static IEnumerable<string> NumbersTo(int count) => Enumerable.Range(1, count).Select(number => $"{number}");

    CheatItem[] BuildCellCheats()
    {
        var cell = _cells[0];
        var progress = new CheatItem.IncrementInt(cell.Quest.GetProgress(), value => SetProgress(cell, value), 1, 5);
        var choice = new CheatItem.Dropdown(NumbersTo(_cells.Length), "1", number =>
        {
            cell = _cells[int.Parse(number) - 1];
            progress.Value = cell.Quest.GetProgress();
            return number;
        });
        var complete = CheatItem.Button.Do("Complete", () =>
        {
            cell.Record.Quest.Complete = true;
            progress.Value = cell.Quest.GetProgress();
            quests.DispatchResult(new BingoCompleteBingoQuestsTaskResult());
            ResolveBoard();
        });
        return [new CheatItem.GroupH(choice, complete), progress.SetTitle("Progress")];
    }

    /// <summary>Sets the progress of a cell, and returns it after clamping.</summary>
    public int SetProgress(BingoCellModel cell, int value)
    {
        var quest = cell.Record.Quest;
        quest.Progress = Math.Clamp(value, 0, cell.Record.Target);
        quest.Complete = quest.Progress == cell.Record.Target;
        quest.Collected &= quest.Complete;
        (cell.Quest as IBingoProgressSource)?.MatchProgress();
        ResolveBoard();
        return quest.Progress;
    }
}

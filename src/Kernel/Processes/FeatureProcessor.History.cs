namespace Kernel.Processes;

// Undo and auto processes.
public sealed partial class FeatureProcessor
{
    readonly Stack<(bool IsAuto, FeatureProcess[] Processes)> _history = [];

    /// <summary>Whether moves are recorded for undo. Off by default, since the history grows with every move.</summary>
    public bool KeepHistory { get; set; }

    public bool HasProcesses => _history.Count > 0;
    public bool IsRequireAutoProcess => _autoBuilders.Exists(static builder => builder.Required);

    public void ClearHistory() => _history.Clear();

    /// <summary>Runs the first auto process that has work, then the untargeted post-processes.</summary>
    public bool AutoProcess()
    {
        ClearMove();
        using var animations = _animations?.GetBuilder();
        var context = new ProcessingContext(null, 0, _latest, 0);
        foreach (var builder in _autoBuilders)
            if (builder.Build(context) is { } process)
            {
                AddToMove(process);
                process.Process(context, animations);
                context = context.With(process.Type);
                break;
            }
        if (_autoBuilders.Count > 0)
            React(context, LevelObjectType.Count, false, animations);
        Record(isAuto: true);
        return true;
    }

    /// <summary>Undoes the latest requested move and every auto process after it, last change first.</summary>
    public void Reverse()
    {
        ClearMove();
        using var animations = _animations?.GetBuilder();
        var context = new ProcessingContext(null, 0, _latest, 0);
        while (_history.TryPop(out var move))
        {
            for (var i = move.Processes.Length - 1; i >= 0; i--)
                move.Processes[i].Reverse(context, animations);
            if (!move.IsAuto)
                return;
        }
    }

    void Record(bool isAuto)
    {
        var hasRequestBefore = !isAuto || _history.Count > 0;
        if (KeepHistory && _mode == Mode.Gameplay && _move.Count > 0 && hasRequestBefore)
            _history.Push((isAuto, [.. _move]));
        if (_move.Exists(static process => process.Data.Cleanup))
            ClearHistory();
    }
}

namespace Kernel.Processes;

// Undo and auto processes.
public sealed partial class FeatureProcessor
{
    readonly Stack<(bool IsAuto, FeatureProcess[] Processes, ProcessingContext Context)> _history = [];

    /// <summary>Whether moves are recorded for undo. Off by default, since the history grows with every move.</summary>
    public bool KeepHistory { get; set; }

    /// <summary>Whether the history has ever been cleared.</summary>
    public bool CleanUpActivated { get; private set; }

    public bool HasProcesses => _history.Count > 0;
    public bool IsRequireAutoProcess => _autoBuilders.Exists(static builder => builder.Required);

    public void ClearHistory()
    {
        CleanUpActivated = true;
        _history.Clear();
    }

    /// <summary>Runs the first auto process that has work, then the untargeted post-processes.</summary>
    /// <inheritdoc cref="Process" path="/param"/>
    public bool AutoProcess(Action<IReadOnlyList<FeatureProcess>>? callback = null)
    {
        ClearMove();
        using var animations = OpenAnimations();
        var context = Stamp(new(null, 0, _latest));
        foreach (var builder in _autoBuilders)
            if (TryBuild(builder, context) is { } process)
            {
                AddToMove(process);
                process.Process(context, animations);
                context = context.With(process.Type);
                break;
            }

        if (_autoBuilders.Count > 0)
            context = React(context, LevelObjectType.Count, false, animations);
        Record(context, isAuto: true, callback);
        return true;
    }

    /// <summary>Undoes the latest requested move and every auto process after it, last change first.</summary>
    /// <param name="done">Receives the processes of each move that is undone.</param>
    public void Reverse(Action<IReadOnlyList<FeatureProcess>>? done = null)
    {
        ClearMove();
        _frameId++;
        using var animations = OpenAnimations();
        while (_history.TryPop(out var move))
        {
            var context = Stamp(move.Context.NextPass());
            for (var i = move.Processes.Length - 1; i >= 0; i--)
                move.Processes[i].Reverse(context, animations);
            done?.Invoke(move.Processes);
            if (!move.IsAuto)
                break;
        }

        _frameIndex--;
    }

    void Record(in ProcessingContext context, bool isAuto, Action<IReadOnlyList<FeatureProcess>>? callback)
    {
        if (_mode != Mode.Gameplay)
            return;

        var followsNoRequest = isAuto && _history.Count == 0;
        if (KeepHistory && _move.Count > 0 && !followsNoRequest)
            _history.Push((isAuto, [.. _move], context));
        callback?.Invoke([.. _move]);
        if (followsNoRequest || _move.Exists(static process => process.Data.Cleanup))
            ClearHistory();
    }
}

namespace Editor.Document;

/// <summary>A change that can be taken back. <see cref="Redo"/> is also its first application.</summary>
interface IUndoAction
{
    void Undo();

    void Redo();
}

/// <summary>Several changes as one step. If one of them fails, those before it are rolled back.</summary>
sealed class CommandGroupUndoAction(params IEnumerable<IUndoAction> actions) : IUndoAction
{
    readonly List<IUndoAction> _actions = [.. actions];

    /// <summary>Whether it holds nothing, or only commands that ran and changed nothing.</summary>
    public bool IsEmpty => _actions.TrueForAll(static action => action is EditCommand { IsEmpty: true });

    public void Add(IUndoAction action) => _actions.Add(action);

    public void Redo() => RunAll(_actions, static action => action.Redo(), static action => action.Undo());

    public void Undo() =>
        RunAll([.. Enumerable.Reverse(_actions)], static action => action.Undo(), static action => action.Redo());

    static void RunAll(List<IUndoAction> actions, Action<IUndoAction> run, Action<IUndoAction> rollBack)
    {
        var done = 0;
        try
        {
            for (; done < actions.Count; done++)
                run(actions[done]);
        }
        catch
        {
            while (--done >= 0)
                rollBack(actions[done]);
            throw;
        }
    }
}

/// <summary>The history of the edited level. A step that fails leaves both stacks as they were.</summary>
sealed class UndoManager(DependencyContainer services) : IUndoManager
{
    readonly Stack<IUndoAction> _undoActions = new();
    readonly Stack<IUndoAction> _redoActions = new();
    CommandGroupUndoAction? _batch;

    public bool UndoAvailable => _undoActions.Count > 0;
    public bool RedoAvailable => _redoActions.Count > 0;

    public void AddAction(IUndoAction action)
    {
        services.Inject(action);
        if (_batch != null)
            _batch.Add(action);
        else
            Record(action);
    }

    public void Undo()
    {
        if (!_undoActions.TryPeek(out var action))
            return;
        action.Undo();
        _redoActions.Push(_undoActions.Pop());
    }

    public void Redo()
    {
        if (!_redoActions.TryPeek(out var action))
            return;
        action.Redo();
        _undoActions.Push(_redoActions.Pop());
    }

    public void Reset()
    {
        _undoActions.Clear();
        _redoActions.Clear();
        _batch = null;
    }

    public void Batch(Action addActions)
    {
        if (_batch != null)
        {
            addActions();
            return;
        }
        CommandGroupUndoAction? batch;
        _batch = new();
        try
        {
            addActions();
            batch = _batch;
        }
        finally
        {
            _batch = null;
        }
        if (batch is { IsEmpty: false })
            Record(batch);
    }

    void Record(IUndoAction action)
    {
        action.Redo();
        if (action is EditCommand { IsEmpty: true } or CommandGroupUndoAction { IsEmpty: true })
            return;
        _undoActions.Push(action);
        _redoActions.Clear();
    }
}

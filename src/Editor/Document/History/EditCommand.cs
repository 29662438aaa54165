namespace Editor.Document;

/// <summary>
/// The base of the edit commands. A command states its rule once, in <see cref="Apply"/>, through a
/// <see cref="LevelEdit"/>; undo and redo replay the recorded steps. Models and views follow by themselves.
/// </summary>
abstract class EditCommand : IUndoAction
{
    [Inject]
    protected readonly LevelModelEditor ModelEditor = null!;

    CommandGroupUndoAction? _steps;

    /// <summary>Whether the command ran and changed nothing. It then leaves no step in the history.</summary>
    public bool IsEmpty => _steps is { IsEmpty: true };

    public void Redo()
    {
        if (_steps != null)
        {
            _steps.Redo();
            return;
        }
        var steps = new CommandGroupUndoAction();
        try
        {
            Apply(new(ModelEditor, steps));
        }
        catch
        {
            steps.Undo();
            throw;
        }
        _steps = steps;
    }

    public void Undo() => _steps!.Undo();

    /// <summary>Makes the change. In a batch it sees the effects of the commands before it.</summary>
    protected abstract void Apply(LevelEdit edit);
}

namespace Editor.Document;

interface IUndoManager
{
    bool UndoAvailable { get; }
    bool RedoAvailable { get; }

    /// <summary>Injects a command and runs it as a new step, or adds it to the open batch.</summary>
    void AddAction(IUndoAction action);

    void Undo();

    void Redo();

    /// <summary>Empties the history and drops the open batch.</summary>
    void Reset();

    /// <summary>Collects the commands that are added meanwhile, and then runs them as one step.</summary>
    void Batch(Action addActions);
}

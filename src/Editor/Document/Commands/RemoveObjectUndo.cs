namespace Editor.Document;

/// <summary>Deletes objects or features of any kind, with all that belongs to them.</summary>
sealed class RemoveObjectUndo(params IEnumerable<ILevelRecord> records) : EditCommand
{
    readonly List<ILevelRecord> _records = [.. records];

    protected override void Apply(LevelEdit edit) => _records.ForEach(edit.Delete);
}

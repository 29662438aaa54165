namespace Editor.Document;

/// <summary>Moves a container, generator, curtain, tower or picture box within its layer.</summary>
sealed class MoveObjectDataModelUndo(ObjectData record, Vector2 position) : EditCommand
{
    protected override void Apply(LevelEdit edit) => edit.SetPosition(record, position);
}

/// <summary>Turns a container or a figure generator.</summary>
sealed class RotationObjectDataUndo(ObjectData record, float degrees) : EditCommand
{
    protected override void Apply(LevelEdit edit) => edit.SetRotation(record, degrees);
}

/// <summary>Moves objects to a layer. Those that belong to no layer stay as they are.</summary>
sealed class MoveToLayerSelectedObjectDataUndo(IEnumerable<ObjectData> records, int layer) : EditCommand
{
    readonly List<ObjectData> _records = [.. records];

    protected override void Apply(LevelEdit edit) => _records.ForEach(record => edit.SetLayer(record, layer));
}

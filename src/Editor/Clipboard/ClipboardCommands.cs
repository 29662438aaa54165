namespace Editor.Clipboard;

/// <summary>Adds copied objects to a layer, with their center at a position.</summary>
sealed class PasteObjectsUndo(CopiedObjects copied, int layer, Vector2 position) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        var offset = position - copied.Center;
        foreach (var record in copied.AddTo(edit))
        {
            edit.SetPosition(record, record.GetPosition() + offset);
            edit.SetLayer(record, layer);
        }
    }
}

/// <summary>Adds copies of objects on the other side of one of the level's center lines.</summary>
sealed class MirrorSelectedObjectsDataUndo(IReadOnlyList<ObjectData> selection, bool flipX, bool flipY) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        foreach (var record in new CopiedObjects(edit.Records, selection).AddTo(edit).OfType<IFlippable>())
            edit.Flip(record, flipX, flipY);
    }
}

/// <summary>Moves objects to the other side of one of the level's center lines.</summary>
sealed class FlipSelectedObjectDataUndo(IReadOnlyList<ObjectData> selection, bool flipX, bool flipY) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        foreach (var record in selection.OfType<IFlippable>())
            edit.Flip(record, flipX, flipY);
    }
}

sealed class LevelFlipUndo(bool flipX, bool flipY) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        foreach (var record in edit.Level.GetFlippables())
            edit.Flip(record, flipX, flipY);
    }
}

static class RecordFlips
{
    public static void Flip(this LevelEdit edit, IFlippable record, bool flipX, bool flipY)
    {
        // A flip is its own inverse, except for the rounding of a figure generator's angle.
        var figures = record as FigureGeneratorData;
        var rotation = figures?.Rotation ?? 0;
        edit.Change(
            record,
            () => record.Flip(flipX, flipY),
            () =>
            {
                record.Flip(flipX, flipY);
                figures?.Rotation = rotation;
            }
        );
    }
}

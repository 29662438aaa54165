namespace Editor.Conveyor;

/// <summary>Puts a painter with the colors of all hidden blocks on a straight segment.</summary>
sealed class CreateConveyorPainterTypeUndo(ConveyorSegmentData segment) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        if (PainterPlaces.TypeOn(segment) is not { } type)
            return;
        var painter = new ConveyorPainterData { OwnerID = segment.ID, PainterType = type };
        painter.Colors.AddRange(edit.Level.GetHiddenColors());
        edit.Add(painter);
    }
}

static class PainterPlaces
{
    /// <summary>Returns the type of a new painter on a segment, or <c>null</c> where none may stand.</summary>
    public static ConveyorPainterType? TypeOn(ConveyorSegmentData segment) =>
        (segment.Type, segment.Rotation) switch
        {
            (not SegmentType.Line, _) => null,
            (_, 1) => ConveyorPainterType.VerticalRight,
            (_, 3) => ConveyorPainterType.VerticalLeft,
            _ => ConveyorPainterType.Horizontal,
        };

    /// <summary>Turns the painter of a segment that has changed, or deletes it where none may stand.</summary>
    public static void UpdatePainter(this LevelEdit edit, ConveyorSegmentData segment)
    {
        if (edit.Records.FeatureOf<ConveyorPainterData>(segment.ID) is not { } painter)
            return;
        if (TypeOn(segment) is { } type)
            edit.Set(painter, p => p.PainterType, type);
        else
            edit.Delete(painter);
    }
}

/// <summary>Moves a vertical painter to the other side of the conveyor.</summary>
sealed class ToggleConveyorPainterTypeUndo(ConveyorPainterData painter) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        if (painter.PainterType != ConveyorPainterType.Horizontal)
            edit.Flip(painter, flipX: true, flipY: false);
    }
}

sealed class ChangeConveyorSettingUndo(float speed, bool isReversed, int visibleLayers, int slots) : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        edit.Set(edit.Level, level => level.ConveyorSpeed, speed);
        edit.Set(edit.Level, level => level.ReverseDirection, isReversed);
        edit.Set(edit.Level, level => level.VisibleLayers, visibleLayers);
        edit.Set(edit.Level, level => level.AmountSlots, slots);
    }
}

/// <summary>Turns the lever by a quarter, but never upside down.</summary>
sealed class RotateReverserUndo(ConveyorReverseData lever) : EditCommand
{
    const int BACK_ROT = 2;

    protected override void Apply(LevelEdit edit)
    {
        var rotation = (lever.Rotation + 1) % 4;
        edit.Set(lever, l => l.Rotation, rotation == BACK_ROT ? BACK_ROT + 1 : rotation);
    }
}

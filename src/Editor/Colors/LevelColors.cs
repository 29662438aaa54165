namespace Editor.Colors;

/// <summary>Replaces colors throughout the level. Locks and their keys have none, and negative colors stay.</summary>
abstract class MapColorsUndo : EditCommand
{
    [Inject]
    readonly EventDispatcher _dispatcher = null!;

    protected abstract int Map(int color);

    protected override void Apply(LevelEdit edit)
    {
        var level = edit.Level;

        // Undo runs the steps backwards, so each direction needs its own last step.
        edit.Change(level, static () => { }, Announce);
        foreach (var container in level.CellBlocks)
            edit.Set(container, c => c.Color, Mapped(container.Color));
        foreach (var slot in level.GetAllObjects().OfType<ColorSlotData>())
            edit.Set(slot, s => s.Color, Mapped(slot.Color));
        foreach (var feature in level.GetAllFeatures())
            if (feature.InnerBlock() is { Color: var old } block && Mapped(old) is var color && color != old)
                edit.Change(feature, () => block.Color = color, () => block.Color = old);
        foreach (
            var rope in level.ContainerPairBlockers.Where(static blocker =>
                blocker.Skin == ContainerPairBlockerSkin.CutRope
            )
        )
            edit.SetList(rope, rope.Colors, rope.Colors.Select(Mapped));
        foreach (
            var scissors in level.ContainerPairKeys.Where(static key => key.Skin == ContainerPairBlockerSkin.CutRope)
        )
            edit.Set(scissors, s => s.Color, Mapped(scissors.Color));
        foreach (var painter in level.ConveyorPainters)
            edit.SetList(painter, painter.Colors, painter.Colors.Select(Mapped));
        foreach (var slot in level.ConveyorColorSlots)
            edit.Set(slot, s => s.Color, Mapped(slot.Color));
        foreach (var curtain in level.Curtains)
            edit.SetList(
                curtain,
                curtain.Targets,
                curtain.Targets.Select(target => target with { Color = Mapped(target.Color) })
            );
        edit.Change(level, Announce, static () => { });
    }

    int Mapped(int color) => color < 0 ? color : Map(color);

    void Announce() => _dispatcher.Dispatch(new LevelEditorSettingsEvent(LevelEditorSettingsEvent.CONVEYOR_UPDATED));
}

sealed class RecolorLevelColorUndo(int fromColor, int toColor) : MapColorsUndo
{
    protected override int Map(int color) => color == fromColor ? toColor : color;
}

/// <summary>Gives everything the next color of the palette.</summary>
sealed class ShiftColorUndo(int colorsCount) : MapColorsUndo
{
    protected override int Map(int color) => color < colorsCount ? (color + 1) % colorsCount : color;
}

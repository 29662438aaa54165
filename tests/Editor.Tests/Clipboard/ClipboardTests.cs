/*
 * The tests build containers and their features through undo actions, copy or mirror them through
 * keys and menus, and check positions and references in the level data. `Undoably` wraps the edits
 * that are expected to succeed.
 */
namespace Editor.Tests.Clipboard;

public sealed class ClipboardTests : IDisposable
{
    readonly Designer _designer = new();

    LevelData Level => _designer.Level;

    public void Dispose() => _designer.Dispose();

    [Fact]
    public void Pasted_objects_keep_their_arrangement_and_their_own_features_but_no_ties()
    {
        // The originals stand at (-6, 0) and (-2, 2), so the middle of the pair is (-4, 1).
        var (a, b) = (_designer.AddContainer(-6, 0, color: 4), _designer.AddContainer(-2, 2));
        var slots = Level.SlotsOf(a).Cast<ContainerSlotData>().ToList();
        _designer.History.AddAction(new CreateConveyorSegmentUndo(new(6, -4)));
        _designer.History.AddAction(new CreateConveyorPainterTypeUndo(Level.ConveyorSegments[0]));
        _designer.History.AddAction(new CreateColorKeeperUndo(Level.BlockColors[0], LevelObjectType.BlockHidden));
        _designer.History.AddAction(new HalfLockerCreateUndo(slots[2], slots[3]));
        _designer.History.AddAction(new CreateContainerRopeUndo(a, b));
        _designer.Take(Key.D5);
        _designer.Drag(new(-8, -2), new(0, 4), modifiers: KeyModifiers.Alt);
        _designer.Host.Press(Key.C, KeyModifiers.Alt);

        _designer.Undoably(() => _designer.Menu(new(3, -2), "Paste"));
        // Pasting at (3, -2) moves that middle by (7, -3). Both copies shift by the same amount,
        // to (1, -3) and (5, -1), and keep their distance.
        Assert.Equal([new(1, -3, -7), new(5, -1, -7)], Level.CellBlocks[2..].Select(static copy => copy.Position));
        var copied = Level.SlotsOf(Level.CellBlocks[2]);
        // The copied locker must point to the slots of the copy, not to those of the original.
        Assert.Equal(
            (copied[2].ID, copied[3].ID),
            (Level.HalfLockerContainers[1].LeftSlotID, Level.HalfLockerContainers[1].RightSlotID)
        );
        Assert.Equal(2, Level.ContainerRopes.Count);

        _designer.Click(new(12, 0));
        _designer.Host.Press(Key.V, KeyModifiers.Alt);
        // The paste at (12, 0) was refused, so there are still two originals and two copies.
        Assert.Equal(4, Level.CellBlocks.Count);
        _designer.Shot("paste-refused");
        _designer.Click(new(3, 1));
        _designer.Undoably(() => _designer.Host.Press(Key.V, KeyModifiers.Alt));
        // One entry of color 4 comes from the original hidden block and one from each of the two
        // successful pastes.
        Assert.Equal([4, 4, 4], Level.ConveyorPainters[0].Colors);
        Assert.Equal(3, Level.BlockHidden.Select(static hidden => hidden.Block).Distinct().Count());
        LevelCheck.Run(LevelData.Parse(_designer.Text), new());
    }

    [Fact]
    public void Mirroring_adds_a_copy_and_flipping_moves_the_object_with_its_slots()
    {
        var container = _designer.AddContainer(3, 2, layer: 2, columns: 3);
        // Kept in a variable, because flipping moves the container and its cell could not be
        // looked up at the old place afterwards.
        var corner = _designer.Cell(container);
        _designer.Take(Key.D5);
        _designer.Menu(corner, "Copy");
        _designer.Undoably(() => _designer.Menu(corner, "Mirror X"));
        Assert.Equal(new(-3, 2, -2), Level.CellBlocks[1].Position);
        Assert.Equal(corner * new Vector2(-1, 1), _designer.Cell(Level.CellBlocks[1]));
        // The earlier "Copy" can no longer be pasted once mirroring has run.
        Assert.False(_designer.Get<CopyPasteController>().CanPaste);

        _designer.Undoably(() => _designer.Menu(corner, "Flip Y"));
        // Mirroring created a second container, whereas flipping changes this one: x stays and y
        // changes its sign.
        Assert.Equal(corner * new Vector2(1, -1), _designer.Cell(container));
    }
}

/*
 * The tests choose painting tools by key, apply them to container cells and check which records
 * the slots own afterwards. Several of them also watch a conveyor painter, whose color list has to
 * match the hidden blocks at all times. `AddPainter` supplies that painter, and `Records` looks up
 * what a slot owns. The last tests cover the statistics panel and the shuffler, which work on the
 * colors of the whole level.
 */
namespace Editor.Tests.Colors;

public sealed class ColorTests : IDisposable
{
    readonly Designer _designer = new();

    LevelData Level => _designer.Level;
    LevelRecords Records => _designer.Get<LevelModelEditor>().Records;

    public void Dispose() => _designer.Dispose();

    /// <param name="letters">The mechanics that are painted on one block in turn.</param>
    [Theory]
    [InlineData("M", "BlockMysteryData", false)]
    [InlineData("QQ", "BlockColorData", false)]
    [InlineData("BM", "BlockColorData", false)]
    [InlineData("H", "BlockHiddenData", true)]
    [InlineData("HH", "BlockColorData", false)]
    [InlineData("HQ", "BlockBoxData", true)]
    [InlineData("MH", "BlockMysteryData", true)]
    [InlineData("MHH", "BlockMysteryData", false)]
    [InlineData("HMM", "BlockHiddenData", true)]
    [InlineData("KY", "BlockColorData ContainerPairKeyData", false)]
    [InlineData("JBG", "BombColorData PlagueFigureData", false)]
    [InlineData("GG", "BlockColorData", false)]
    public void Block_mechanics_combine_and_keep_the_painter_in_step(string letters, string features, bool isHidden)
    {
        // Letters toggle. "HMM" hides the block, adds the mystery and takes it off again, so the
        // hidden block remains, while "QQ" ends with the plain block.
        var container = _designer.AddContainer(0, 0, color: 3);
        var painter = AddPainter();
        foreach (var letter in letters)
        {
            // Each letter is parsed as the key of the same name, and D4 selects the tool that the
            // letter belongs to.
            _designer.Take(Key.D4, Enum.Parse<Key>($"{letter}"));
            _designer.Undoably(() => _designer.Dab(_designer.Cell(container)));
        }
        // Only records owned directly by the slot are listed. "HQ" therefore shows just the box,
        // although the painter's color proves that the hidden block is still there. Sorting makes
        // the string independent of the storage order.
        Assert.Equal(
            features,
            string.Join(' ', Records.OwnedBy(Level.CellSlots[0].ID).Select(static f => f.GetType().Name).Order())
        );
        Assert.Equal(isHidden ? [3] : [], painter.Colors);

        // Without a letter the tool paints the color alone. A hidden block changes from 3 to 0,
        // and the painter's entry has to change with it.
        _designer.Take(Key.D4);
        _designer.Undoably(() => _designer.Dab(_designer.Cell(container)));
        Assert.Equal(isHidden ? [0] : [], painter.Colors);
        _designer.Undoably(() => _designer.Dab(_designer.Cell(container), MouseButton.Right));
        // One stroke with the right button removes everything from the slot, however many
        // mechanics were combined.
        Assert.Empty(Records.OwnedBy(Level.CellSlots[0].ID));
        Assert.Empty(painter.Colors);
    }

    [Theory]
    [InlineData(Key.K, Key.Q)]
    [InlineData(Key.Y, Key.B)]
    [InlineData(Key.B, Key.K)]
    [InlineData(Key.Q, Key.G)]
    public void Some_block_mechanics_rule_others_out(Key first, Key second)
    {
        var cell = _designer.Cell(_designer.AddContainer(0, 0));
        _designer.Take(Key.D4, first);
        _designer.Dab(cell);
        // Taken after the first mechanic is in place, so equality means that the second one was
        // refused without any side effect.
        var before = _designer.Snapshot();
        _designer.Take(Key.D4, second);
        _designer.Dab(cell);
        Assert.Equal(before, _designer.Snapshot());
    }

    [Fact]
    public void Slots_are_painted_by_moves_and_with_Control_without_their_blocks()
    {
        var container = _designer.AddContainer(0, 0, color: 3);
        _designer.Take(Key.D3);
        _designer.Click(_designer.Cell(container, 0));
        _designer.Dab(_designer.Cell(container, 1));
        _designer.Dab(_designer.Cell(container, 2), modifiers: KeyModifiers.Control);
        // The click on slot 0 changes nothing, slot 1 is painted together with its block, Control
        // paints slot 2 but leaves its block at 3, and slot 3 is not touched.
        Assert.Equal([3, 0, 0, 3], Level.CellSlots.Select(static slot => slot.Color));
        Assert.Equal([3, 0, 3, 3], Level.BlockColors.Select(static block => block.Color));
    }

    [Theory]
    [InlineData(Key.D3, MouseButton.Left)]
    [InlineData(Key.D4, MouseButton.Left)]
    [InlineData(Key.D4, MouseButton.Right)]
    public void A_fast_stroke_reaches_every_slot_on_its_way_from_the_first(Key tool, MouseButton button)
    {
        var container = _designer.AddContainer(0, 0, color: 3, columns: 6, rows: 1);
        _designer.Take(tool);
        // With a single frame the pointer jumps from the first cell to the last, so the four cells
        // between them are reached only if the tool fills in the path.
        _designer.Drag(_designer.Cell(container, 0), _designer.Cell(container, 5), button, frames: 1);
        Assert.DoesNotContain(Level.BlockColors, static block => block.Color == 3);
        Assert.Equal(button == MouseButton.Left ? 6 : 0, Level.BlockColors.Count);
    }

    [Fact]
    public void The_statistics_count_visible_layers_and_recolor_a_row()
    {
        var (crate, roped) = (
            _designer.AddContainer(-3, 0, color: 1),
            _designer.AddContainer(3, 0, color: 2, layer: 7)
        );
        AddPainter();
        _designer.Take(Key.D3, Key.O);
        _designer.Click(_designer.Cell(crate));
        _designer.Take(Key.D3, Key.R);
        _designer.Click(_designer.Cell(roped));
        _designer.History.AddAction(new PairLockChangeColorsUndo(Level.ContainerPairBlockers, [1, 1]));
        _designer.Take(Key.D4, Key.H);
        _designer.Dab(_designer.Cell(crate));
        _designer.Shot("statistics");
        // Rows read as icon, color, blocks/slots. The first row sums up the box rows: 4/0 for
        // color 1 and 4/4 for color 2 give 8/4.
        Assert.Equal(["Box -1 8/4", "Box -1 1/1", "Scissor -1 0/2", "Box 1 4/0", "Scissor 1 0/2", "Box 2 4/4"], Rows());

        var (min, max) = _designer
            .Host.Find<StatItemView>(static row => row.Item is { Color: 1, Icon: StatItemIcon.Box })
            .ViewBox;
        _designer.Undoably(() => _designer.Host.Click((min + max) / 2, MouseButton.Right));
        // Recoloring the row has to reach each place that held color 1: the blocks, the pair
        // blocker and, checked below, the painter's entry for the hidden block.
        Assert.Equal([3, 3], Level.ContainerPairBlockers[0].Colors);
        _designer.Host.Press(Key.C);
        // After the key, the four blocks of the container on layer 7 are no longer counted, so the
        // sum falls from 8/4 to 4/0.
        Assert.Equal(["Box -1 4/0", "Box -1 1/1", "Box 3 4/0"], Rows());
        Assert.Equal([3], Level.ConveyorPainters[0].Colors);

        IEnumerable<string> Rows() =>
            _designer
                .Get<LevelStatisticsPanel>()
                .Items.Select(static row => $"{row.Icon} {row.Color} {row.Blocks}/{row.Slots}");
    }

    [Theory]
    [InlineData(ShuffleMode.ByContainer, ShuffleDirection.Random)]
    [InlineData(ShuffleMode.RandomBlocks, ShuffleDirection.FromTopToBottom)]
    [InlineData(ShuffleMode.NoRules, ShuffleDirection.FromBottomToTop)]
    void The_shuffle_keeps_the_counts_the_limit_and_the_covering_rule(ShuffleMode mode, ShuffleDirection direction)
    {
        // Both containers stand at the same place on different layers, so one covers the other.
        // Their different colors make an exchange between them visible.
        var (below, above) = (_designer.AddContainer(0, 0, color: 1), _designer.AddContainer(0, 0, color: 2, layer: 2));
        var (beside, holed) = (_designer.AddContainer(4, 0, color: 3), _designer.AddContainer(-4, 0, color: 4));
        _designer.History.AddAction(new CreateCurtainUndo(1, default, new(3, 3)));
        var painter = AddPainter();
        _designer.Take(Key.D4, Key.H);
        // One block is removed, so the shuffler also meets an empty slot. This leaves 15 blocks in
        // 16 slots.
        _designer.Dab(_designer.Cell(holed), MouseButton.Right);
        _designer.Dab(_designer.Cell(beside));
        _designer.Take(Key.D4, Key.Q);
        _designer.Dab(_designer.Cell(beside));
        // The containers are passed in the order of their colors, so this list is already sorted
        // and can be compared with a sorted shuffle result.
        var reset = Colors(below, above, beside, holed);

        var shuffler = _designer.Get<LevelEditorShuffleController>();
        var hasBrokenRule = false;
        for (var i = 0; i < 30; i++)
        {
            shuffler.Shuffle(mode, direction, colorLimit: 1);
            Assert.NotEqual(reset, Colors(below, above, beside, holed));
            Assert.Equal(reset, Colors(below, above, beside, holed).Order());
            // `Except` returns distinct values. With a limit of 1, colors 3, 1, 1, 3 pass, whereas
            // 1, 2, 3, 3 would bring in two foreign colors and fail.
            Assert.InRange(Colors(beside).Except([3]).Count(), 0, 1);
            Assert.Equal(Level.GetHiddenColors(), painter.Colors);
            // The rule is broken when a color crosses between the covering container and the
            // covered one. It is collected over all rounds, since one random round without rules
            // may happen not to break it.
            hasBrokenRule |= Colors(below).Contains(2) || Colors(above).Contains(1);
        }
        // The modes with rules must not break it in any of the 30 rounds, and the mode without
        // rules must do so at least once.
        Assert.Equal(mode == ShuffleMode.NoRules, hasBrokenRule);
        // Even the actions that were added before shuffling cannot be undone any more;
        // `ResetColors` is the way back to the colors.
        Assert.False(_designer.History.UndoAvailable);
        shuffler.ResetColors();
        Assert.Equal(reset, Colors(below, above, beside, holed));

        List<int> Colors(params ContainerData[] containers) =>
            [
                .. containers
                    .SelectMany(Level.SlotsOf)
                    .Select(slot => Records.BlockOn(slot.ID)?.InnerBlock()!.Color)
                    .OfType<int>(),
            ];
    }

    ConveyorPainterData AddPainter()
    {
        // The segment must exist first, because the painter is created for it. Index 0 fits only
        // levels that had neither segments nor painters before.
        _designer.History.AddAction(new CreateConveyorSegmentUndo(new(0, -5)));
        _designer.History.AddAction(new CreateConveyorPainterTypeUndo(Level.ConveyorSegments[0]));
        return Level.ConveyorPainters[0];
    }
}

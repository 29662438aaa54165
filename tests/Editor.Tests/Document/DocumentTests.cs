/*
 * Checks that the level document stays consistent when it is saved, edited, undone and played.
 * Edits go through the undo history of a running editor, and the tests compare records, views or
 * the saved text afterwards. The Unplayable cases instead damage a level's data directly and hand
 * it to the library, bypassing the history, to see which reason the Play button gives.
 */
namespace Editor.Tests;

public sealed class DocumentTests : IDisposable
{
    readonly Designer _designer = new();

    public void Dispose() => _designer.Dispose();

    [Fact]
    public void Saving_removes_an_empty_container_as_a_step_that_undo_takes_back()
    {
        // Only the size is set and no slots are added, which makes the container empty.
        var container = new ContainerData { Size = new(2, 2) };
        _designer.History.AddAction(new Edit(edit => edit.Add(container)));
        // Reading the level for saving is what removes the container. That removal is the newest
        // step, so the Undo below brings the container back and does not take back its creation.
        Assert.Empty(_designer.Get<ILevelEditorLocal>().GetLevelData().CellBlocks);
        Assert.Null(_designer.Get<EditorViewManager>().FindView<ContainerView>(container.ID));
        _designer.History.Undo();
        Assert.NotNull(_designer.Get<EditorViewManager>().FindView<ContainerView>(container.ID));
    }

    [Fact]
    public void A_batch_that_changes_nothing_leaves_no_step()
    {
        _designer.History.Batch(() => _designer.History.AddAction(new Edit(static _ => { })));
        Assert.False(_designer.History.UndoAvailable);
    }

    [Fact]
    public void An_object_follows_its_own_layer_through_undo_and_redo()
    {
        _designer.Open("001");
        var container = _designer.Level.CellBlocks[0];
        // Changes the visibility of one of the two layers. If both were shown alike, the swap
        // could not alter IsActive and the test would prove nothing.
        _designer.Get<EditorLayersManager>().SwitchLayerState(1);
        _designer.ClickHint("Swap layers 0 and 1");
        Assert.False(IsShown());
        _designer.History.Undo();
        Assert.True(IsShown());
        _designer.History.Redo();
        Assert.False(IsShown());

        // Looks the view up on each call, so it does not matter whether undo keeps or rebuilds it.
        bool IsShown() => _designer.Get<EditorViewManager>().FindView<ContainerView>(container.ID)!.IsActive;
    }

    [Fact]
    public void Deleting_any_object_of_a_shipped_level_leaves_no_loose_tie()
    {
        // Samples 24 levels, ten apart: 062, 072 and so on up to 292.
        foreach (var number in Enumerable.Range(0, 24).Select(i => 62 + 10 * i))
        {
            _designer.Open($"{number:000}");
            var first = _designer.Text;
            // Only records without an owner are removed one by one. The list is copied first
            // because removal changes the collections it is read from.
            foreach (
                var record in _designer
                    .Level.GetAllObjects()
                    .Where(record => _designer.Get<LevelModelEditor>().Records.OwnerOf(record) == null)
                    .ToList()
            )
            {
                _designer.History.AddAction(new RemoveObjectUndo(record));
                LevelCheck.Run(_designer.Level, new());
                // The painters' colors must match the hidden colors that remain, as sorted lists
                // with repeats. OfType drops features without a hidden color, and with no painter
                // left nothing is expected.
                Assert.Equal(
                    _designer.Level.ConveyorPainters.SelectMany(painter => painter.Colors).Order(),
                    _designer.Level.ConveyorPainters.Count == 0
                        ? []
                        : _designer
                            .Level.GetAllFeatures()
                            .Select(static feature => feature.HiddenColor())
                            .OfType<int>()
                            .Order()
                );
                // Restores the level before the next record, so each removal is tested alone and
                // the final text must equal the first.
                _designer.History.Undo();
            }
            Assert.Equal(first, _designer.Text);
        }
    }

    /// <summary>
    /// Each case pairs the start of the expected message with the damage that causes it. Painted 1,
    /// 1, 2 against hidden 1, 2 differs in count, 3 to 2. Against hidden 1, 2, 2 the counts agree,
    /// but color 2 occurs once on one side and twice on the other.
    /// </summary>
    public static TheoryData<string, Action<LevelData>> Unplayable =>
        new()
        {
            { "To Play, you need create conveyor!", level => level.ConveyorSegments.Clear() },
            {
                "To Play, you need to set start segment!",
                level => level.ConveyorSegments.ForEach(segment => segment.IsStart = false)
            },
            { "ConveyorPainter or BlockHidden are not configured!", level => AddPainter(level, [1], []) },
            { "Count of Colors and BlockHidden do not match!", level => AddPainter(level, [1, 1, 2], [1, 2]) },
            { "Couldn't find [2] <color=#", level => AddPainter(level, [1, 1, 2], [1, 2, 2]) },
            {
                "An odd number of portals",
                level => level.ConveyorSegments[0].Links[1] = new() { Type = SegmentLinkType.Portal }
            },
            {
                "[LevelModel] The conveyor has an open end",
                level => level.ConveyorSegments[0].Links[1] = level.ConveyorSegments[0].Links[1] with { LinkedId = 0 }
            },
            {
                "[LevelModel] The level has nothing to fill",
                level =>
                {
                    // Containers, slots and blocks go together, so no slot or block is left
                    // without its owner and the check reaches this reason.
                    level.CellBlocks.Clear();
                    level.CellSlots.Clear();
                    level.BlockColors.Clear();
                }
            },
        };

    /// <summary>
    /// The cases hold delegates, which the test runner cannot serialize, so they are listed when
    /// the test runs and not at discovery.
    /// </summary>
    [Theory]
    [MemberData(nameof(Unplayable), DisableDiscoveryEnumeration = true)]
    public void An_unplayable_level_is_refused_with_the_reason(string reason, Action<LevelData> damage)
    {
        _designer.Open("001");
        var level = _designer.Library.CurrentLevel!.ReadLevel();
        damage(level);
        _designer.Library.SetCurrentLevelData(_designer.Library.CurrentLevel with { Data = level });
        _designer.Host.Click("Play");
        // The title is read first, because Dismiss closes the dialog.
        Assert.Equal("Can't Play Level", _designer.Info?.Title);
        Assert.StartsWith(reason, _designer.Dismiss());
    }

    static void AddPainter(LevelData level, int[] painted, int[] hidden)
    {
        level.ConveyorPainters.Add(new() { ID = level.GetNextInstanceId(), OwnerID = level.ConveyorSegments[0].ID });
        // Index 0 is the painter just added only if the level had none before.
        level.ConveyorPainters[0].Colors.AddRange(painted);
        // Each hidden block goes to the slot with the same index, so the level needs at least as
        // many slots as there are hidden colors.
        foreach (var (i, color) in hidden.Index())
            level.BlockHidden.Add(
                new()
                {
                    ID = level.GetNextInstanceId(),
                    OwnerID = level.CellSlots[i].ID,
                    Block = new() { Color = color },
                }
            );
    }
}

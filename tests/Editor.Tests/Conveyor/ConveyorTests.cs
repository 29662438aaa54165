/*
 * Runs conveyor scenarios in the whole editor through a Designer, which turns level coordinates
 * into mouse and key input. Draw places segments one click at a time, and DrawRing and
 * DrawPortalLoop build closed loops on top of it. The tests then change the level by gestures and
 * read the result from the live level data. Undoably wraps a gesture to undo and redo it, and it
 * fails when the gesture changes nothing. AssertLinksMeet checks the geometry of whatever links
 * remain. Segment indexes such as Segments[3] rest on the order of drawing, so changing a path
 * changes what later clicks hit.
 */
using Editor.Preview;

namespace Editor.Tests.Conveyor;

public sealed class ConveyorTests : IDisposable
{
    const float Step = LevelModel.SEGMENT_SIZE;

    readonly Designer _designer = new();

    /// <summary>
    /// Read through the level on each use, so it follows the editor's current data and the indexes
    /// reflect the latest edit.
    /// </summary>
    List<ConveyorSegmentData> Segments => _designer.Level.ConveyorSegments;
    /// <summary>
    /// FindRefusal runs only when FindProblem returns null. Its argument, Designer.Text, asks the
    /// editor for the level as saved, and that tidies the level: an empty container would be
    /// removed as a new undo step.
    /// </summary>
    string? Refusal =>
        _designer.Get<PlayChecks>().FindProblem() ?? _designer.Get<PlayChecks>().FindRefusal(_designer.Text);

    public void Dispose() => _designer.Dispose();

    /// <summary>Draws a conveyor by mouse. Each letter is a segment: straight, left, right, or a portal's entrance.</summary>
    internal static void Draw(Designer designer, Vector2 start, string path)
    {
        var segments = designer.Level.ConveyorSegments;
        designer.Take(Key.D1);
        // The first click places a segment that has no letter, so a path of n letters gives n + 1
        // segments.
        designer.Click(start);
        foreach (var letter in path)
        {
            // Clicking the free output handle of the newest segment appends the next one, so
            // segments[^1] is a different segment after this line.
            designer.Click(HandleOf(designer, segments[^1], SegmentLinkType.Output));
            // The letter's index is the number of clicks that cycle the new segment's type: s
            // needs 0, l 1, r 2 and p 3. An unknown letter gives -1 and stays straight, without an
            // error.
            for (var clicks = "slrp".IndexOf(letter); clicks > 0; clicks--)
                designer.Click(segments[^1].Position);
        }
    }

    /// <summary>Draws a playable loop of 5 × 5 segments around the center, closed by a pair of portals.</summary>
    internal static void DrawPortalLoop(Designer designer)
    {
        var segments = designer.Level.ConveyorSegments;
        // Twelve letters and the first click make 13 segments, and the next click on the input
        // handle adds the 14th. A 5 × 5 ring has 16 places, so the pair of portals bridges the two
        // that stay empty.
        Draw(designer, new(0, -2.4f), "slssslssslsp");
        designer.Click(HandleOf(designer, segments[0], SegmentLinkType.Input));
        // The segment before the start is cycled until it is the other kind of portal. The loop
        // ends only if clicking reaches PortalFlip.
        while (segments[^1].Type != SegmentType.PortalFlip)
            designer.Click(segments[^1].Position);
        designer.Shot("build-1-drawn");

        designer.Take(Key.None);
        designer.Menu(segments[0].Position, "Set As Start");
        // The start is set first, because a missing start would be a problem of its own. What is
        // left to report is the unconnected pair.
        Assert.Equal("The conveyor portals must be connected.", designer.Get<PlayChecks>().FindProblem());
        designer.Menu(new(7, 0), "Setup Portals");
        // The pair is connected by clicking the portal drawn by the letter p, then the one added
        // at the input of the first segment.
        designer.Click(segments[^2].Position);
        designer.Shot("build-2-portal");
        designer.Click(segments[^1].Position);
        designer.ClickHint("Close");
        Assert.Null(designer.Get<PlayChecks>().FindProblem());
    }

    /// <summary>
    /// Only free links are searched, so First throws if the segment's link of this type is already
    /// joined.
    /// </summary>
    static Vector2 HandleOf(Designer designer, ConveyorSegmentData segment, SegmentLinkType type) =>
        designer
            .Get<LevelModelEditor>()
            .ConveyorConfig.ToEditorModel(segment)
            .GetFreeLinks()
            .First(link => link.Link.Type == type)
            .HandlePosition;

    /// <summary>Draws a closed ring of 4 × 4 segments that starts in its bottom row.</summary>
    void DrawRing()
    {
        // Starts in the second column of the bottom row. One straight leads to the first corner,
        // then two straights precede each of the other three, which makes 12 segments. Segments[2]
        // is therefore a corner, and Segments[3] and Segments[4] are straights on the side after
        // it.
        Draw(_designer, new(-Step / 2, -1.5f * Step), "slsslsslssl");
        _designer.Take(Key.None);
        _designer.Menu(Segments[0].Position, "Set As Start");
    }

    [Fact]
    public void A_level_with_portals_is_built_by_mouse_from_an_empty_page_and_won()
    {
        var host = _designer.Host;
        DrawPortalLoop(_designer);
        host.Press(Key.D5);
        host.Click("2x2");
        foreach (var place in (Vector2[])[new(-0.8f, -0.8f), new(0.8f, -0.8f), new(-0.8f, 0.8f), new(0.8f, 0.8f)])
            _designer.Click(place);
        host.Press(Key.D3);
        // Index pairs each container with its position in the list, and that position serves as
        // its color, so the four containers get colors 0 to 3.
        foreach (var (color, container) in _designer.Level.CellBlocks.Index())
        {
            _designer.ClickHint($"{BlockColorPalette.All[color].Name} ({color})");
            // Two strokes cover the four cells, 0 to 1 and 2 to 3. A mere click would paint
            // nothing.
            _designer.Drag(_designer.Cell(container, 0), _designer.Cell(container, 1));
            _designer.Drag(_designer.Cell(container, 2), _designer.Cell(container, 3));
        }
        _designer.Shot("build-3-painted");
        _designer.Menu(new(7, 0), "Level Shuffle");
        host.Click("Shuffle");
        _designer.Shot("build-4-shuffled");
        // Shuffling must keep as many blocks as slots in each row of the statistics.
        Assert.All(_designer.Get<LevelStatisticsPanel>().Items, row => Assert.Equal(row.Slots, row.Blocks));

        host.Click("Play");
        _designer.WaitFor<CorePreviewState>();
        host.Step(60);
        _designer.Shot("build-5-play");
        _designer.Player.Win();
        Assert.Equal(LockedValue.Win, _designer.Player.Level.Locked);
    }

    [Fact]
    public void A_ring_closes_by_itself_and_survives_reversal_and_flips()
    {
        DrawRing();
        _designer.AddContainer(0, 0);
        Assert.Null(Refusal);
        foreach (var row in (string[])["Reverse Direction", "Flip X", "Flip Y"])
        {
            // The changes add up: each row of the menu acts on the ring left by the one before.
            // Segments[3] is looked up anew for each click, since a flip moves it.
            _designer.Undoably(() => _designer.Menu(Segments[3].Position, row));
            AssertLinksMeet();
        }
        Assert.Null(Refusal);
    }

    [Fact]
    public void A_conveyor_with_a_fork_is_not_reversed_and_is_flipped_with_a_warning()
    {
        _designer.History.AddAction(
            new Edit(edit =>
            {
                var fork = new ConveyorSegmentData { Type = SegmentType.TShape };
                // A segment built by hand has no links, so they are created from the settings of
                // its type before it is added.
                fork.Links.AddRange(new ConveyorSegmentsConfig().ToEditorModel(fork).Settings.CreateSegmentLinks());
                edit.Add(fork);
            })
        );
        var before = _designer.Snapshot();
        // The fork has the default position, so the menu is opened on the fork itself.
        _designer.Menu(default, "Reverse Direction");
        Assert.Contains("forks", _designer.Dismiss());
        // The refusal must leave the records untouched. The flip below only has its warning
        // checked.
        Assert.Equal(before, _designer.Snapshot());
        _designer.Menu(default, "Flip X");
        Assert.StartsWith("Forks cannot be mirrored", _designer.Dismiss());
    }

    [Fact]
    public void The_bounds_window_follows_the_level_and_switches_its_frames()
    {
        DrawRing();
        _designer.Menu(new(6, 0), "Level Bound");
        var square = Aspect();
        // The window stays open while the container is added at x = 9, so the larger aspect shows
        // that it recalculates by itself.
        _designer.AddContainer(9, 0);
        _designer.Host.Click("25 x 30");
        _designer.Shot("bounds");
        Assert.True(Aspect() > square + 0.2f);
        Assert.True(_designer.Get<EditorViewManager>().EditorView.IsVisibleLine(LevelEditorView.GAME_ZONE_2));

        // Finds the newest label of exactly four characters with a dot in second place, such as
        // 1.25; a text like 10.5 does not match. The invariant culture keeps the dot a decimal
        // point on any machine.
        float Aspect() =>
            float.Parse(
                _designer.Host.FindAll<Label>().Last(static label => label.Key is [_, '.', _, _]).Key,
                System.Globalization.CultureInfo.InvariantCulture
            );
    }

    [Fact]
    public void A_dragged_chain_joins_the_one_it_touches()
    {
        Draw(_designer, new(-4, 0), "s");
        Draw(_designer, new(2, 3), "s");
        // The free place after the first chain is at x = -4 + 2 * Step. The drop misses it by 0.2
        // on both axes, so the links meet only if the chain snaps.
        _designer.Undoably(() => _designer.Drag(new(2, 3), new(-4 + 2 * Step + 0.2f, 0.2f)));
        Assert.Equal(4, _designer.Get<LevelModelEditor>().Records.CreateChain(Segments[0]).Count);
        AssertLinksMeet();

        _designer.Undoably(() => _designer.Click(Segments[1].Position, MouseButton.Right));
        // Removing the neighbor must clear the link that pointed to it; 0 means not linked.
        Assert.Equal(0, Segments[0].Links[1].LinkedId);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(0, 1)]
    [InlineData(0, -1)]
    public void A_ring_is_stretched_and_shrunk_on_each_side(float x, float y)
    {
        DrawRing();
        var (side, positions) = (new Vector2(x, y), Positions());
        _designer.Take(Key.D2);
        _designer.Click(Segments[0].Position);
        _designer.Host.Press(Key.Down);

        // The second press starts far from the first, which must not count as a drag.
        _designer.Drag(4 * side, 4.2f * side);
        Assert.Equal(12, Segments.Count);
        // Moving one side outward by one unit adds a segment to each of the two sides that cross
        // it: 12 + 2 = 14.
        _designer.Undoably(() => _designer.Drag(4 * side, 5 * side, frames: 1));
        Assert.Equal(14, Segments.Count);
        AssertLinksMeet();
        _designer.Shot("resize");
        _designer.Undoably(() => _designer.Drag(5 * side, 4 * side, frames: 1));
        Assert.Equal(positions, Positions());
        // Starting from 12 again, this pull inward takes two away and leaves 10.
        _designer.Undoably(() => _designer.Drag(5 * side, 4 * side, frames: 1));
        AssertLinksMeet();

        // Only corners are left beside the cut.
        _designer.Drag(5 * side, 4 * side, frames: 1);
        Assert.Equal(10, Segments.Count);

        // Sorted by place, so the comparison does not depend on the order of segments in the list.
        List<Vector2> Positions() =>
            [.. Segments.Select(static segment => segment.Position).OrderBy(static at => (at.X, at.Y))];
    }

    [Fact]
    public void The_painter_starts_with_the_hidden_colors_and_returns_with_its_conveyor()
    {
        DrawRing();
        var (first, second) = (_designer.AddContainer(-5, 0, color: 2), _designer.AddContainer(5, 0, color: 5));
        _designer.Take(Key.D4, Key.Q);
        _designer.Dab(_designer.Cell(first));
        _designer.Take(Key.D4, Key.H);
        _designer.Dab(_designer.Cell(first));
        _designer.Dab(_designer.Cell(second));

        _designer.Take(Key.D1, Key.P);
        _designer.Click(Segments[0].Position);
        _designer.Click(Segments[2].Position);
        // Neither the start segment nor the corner at index 2 accepts a painter.
        Assert.Empty(_designer.Level.ConveyorPainters);
        _designer.Undoably(() => _designer.Click(Segments[3].Position));
        _designer.Click(Segments[4].Position);
        // The click on Segments[4] added no second painter. The reference is kept on purpose:
        // later checks read it after undo and redo, so these must keep the same object.
        var painter = Assert.Single(_designer.Level.ConveyorPainters);
        Assert.Equal([5, 2], painter.Colors);
        _designer.Undoably(() => _designer.Click(Segments[3].Position));
        Assert.Equal(ConveyorPainterType.VerticalLeft, painter.PainterType);

        _designer.Take(Key.None);
        _designer.Menu(Segments[3].Position, "ConveyorPainter");
        // ClickHint takes the last button with the hint, which belongs to the last color, so 2
        // moves ahead of 5.
        _designer.ClickHint("Earlier");
        _designer.Shot("painter");
        Assert.Equal([2, 5], painter.Colors);
        _designer.Take(Key.D1);
        // A right click with Control removes the whole chain, and the painter's window must close
        // along with it.
        _designer.Undoably(() => _designer.Click(Segments[0].Position, MouseButton.Right, KeyModifiers.Control));
        Assert.Empty(Segments);
        Assert.False(_designer.Get<ConveyorPainterFeatureWindow>().IsVisible);
    }

    [Fact]
    public void The_painter_turns_with_its_segment_and_leaves_a_corner()
    {
        _designer.Take(Key.D1);
        _designer.Click(default);
        _designer.Take(Key.D1, Key.P);
        _designer.Click(Segments[0].Position);
        var painter = Assert.Single(_designer.Level.ConveyorPainters);
        _designer.Take(Key.D1);
        _designer.Undoably(() => _designer.Click(Segments[0].Position));
        Assert.Equal(ConveyorPainterType.VerticalRight, painter.PainterType);
        _designer.Click(Segments[0].Position);
        Assert.Equal(ConveyorPainterType.Horizontal, painter.PainterType);
        _designer.Undoably(() => _designer.Click(Segments[0].Position, modifiers: KeyModifiers.Control));
        Assert.Empty(_designer.Level.ConveyorPainters);
    }

    [Fact]
    public void The_only_lever_is_switched_turned_moved_and_removed()
    {
        _designer.Undoably(() => _designer.Menu(new(3, 1), "Create Reverser"));
        var lever = _designer.Level.Reverser!;
        _designer.Click(new(-3, 0), MouseButton.Right);
        // With a lever on the level, the menu of an empty place must not offer another.
        Assert.DoesNotContain(_designer.Host.FindAll<ToolButton>(), static row => row.Text == "Create Reverser");
        _designer.Host.Press(Key.Escape);

        // The tools that place objects leave a pressed lever alone.
        _designer.Take(Key.D5);
        _designer.Host.Click("2x2");
        _designer.Undoably(() => _designer.Click(new(3, 1)));
        _designer.Undoably(() => _designer.Click(new(3, 1), modifiers: KeyModifiers.Control));
        _designer.Undoably(() => _designer.Click(new(3, 1), modifiers: KeyModifiers.Control));
        _designer.Take(Key.D7);
        _designer.Undoably(() => _designer.Drag(new(3, 1), new(5, 2)));
        // The plain click switched InitState, the two clicks with Control turned the lever to 3,
        // and the drag moved it.
        Assert.Equal((true, 3, new(5, 2)), (lever.InitState, lever.Rotation, lever.Position));
        _designer.Undoably(() => _designer.Click(new(5, 2), MouseButton.Right));
        Assert.Null(_designer.Level.Reverser);
        // Empty lists prove that the clicks made with the tools of D5 and D7 placed nothing beside
        // the lever.
        Assert.Empty(_designer.Level.CellBlocks);
        Assert.Empty(_designer.Level.Curtains);
    }

    [Fact]
    public void Conveyor_slots_are_painted_until_any_release()
    {
        var host = _designer.Host;
        _designer.Menu(default, "Setup Slots");
        _designer.Take(Key.D3);
        _designer.ClickHint("Clover (5)");
        host.Drag(RowAt("1"), RowAt("3"));
        // This stroke is released on the level, outside the window. The bare move to row 8 that
        // follows must not go on painting.
        host.Drag(RowAt("5"), _designer.PointOf(new(0, 4)), frames: 1);
        host.Loop.Input.Post(new PointerEvent(PointerKind.Move, RowAt("8")));
        // The first stroke ran across row 2, and the right click clears it, so 1, 3 and 5 remain
        // with color 5.
        host.Click(RowAt("2"), MouseButton.Right);
        _designer.Take(Key.D1, Key.U);
        host.Click(RowAt("3"));
        _designer.Shot("slots");

        Assert.Equal(
            [(1, 5), (3, 5), (5, 5)],
            _designer.Level.ConveyorColorSlots.Select(static slot => (slot.OwnerID, slot.Color))
        );
        Assert.Equal(3, Assert.Single(_designer.Level.ConveyorButtons).OwnerID);

        Vector2 RowAt(string text)
        {
            var rows = new List<ToolButton>();
            _designer.Get<SetupConveyorSlotsWindow>().Body.Object.Collect(rows);
            // The row's text is the slot's number, which the records store as OwnerID.
            var (min, max) = rows.First(row => row.Text == text).ViewBox;
            return (min + max) / 2;
        }
    }

    /// <summary>Checks that every link is answered by one that lies at the same place and runs the same way.</summary>
    void AssertLinksMeet()
    {
        var config = _designer.Get<LevelModelEditor>().ConveyorConfig;
        foreach (var segment in Segments)
        foreach (var (index, link) in segment.Links.Index().Where(static link => link.Item.LinkedId > 0))
        {
            // Single also fails when the linked segment is gone or its id occurs twice.
            var other = Segments.Single(other => other.ID == link.LinkedId);
            var here = new SegmentFreeLinkData(config.ToEditorModel(segment), index);
            var there = new SegmentFreeLinkData(
                config.ToEditorModel(other),
                other.Links.FindIndex(back => back.LinkedId == segment.ID)
            );
            Assert.True(here.CanJoint(there));
            Assert.Equal(0, Vector2.Distance(here.HandlePosition, there.HandlePosition), 0.001f);
        }
    }
}

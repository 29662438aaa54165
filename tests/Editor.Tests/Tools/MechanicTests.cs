/*
 * Drives the editor with simulated keys, clicks, drags and windows, and checks what the container
 * mechanics, ties, curtains and property windows leave in the level data. Each test case gets its
 * own designer, because xUnit creates the class anew for each one and disposes it afterwards. A
 * test usually takes a tool, presses on cells through Put or Press, and then reads the result from
 * Level. Tool choice stays with the designer between calls, so the order of the steps matters.
 */
using Editor.Preview;

namespace Editor.Tests.Tools;

public sealed class MechanicTests : IDisposable
{
    readonly Designer _designer = new();

    /// <summary>
    /// Read from the designer on each access, so that it follows the designer when a test opens
    /// another level.
    /// </summary>
    LevelData Level => _designer.Level;

    public void Dispose() => _designer.Dispose();

    [Fact]
    public void A_blocker_cycles_through_tape_and_ice()
    {
        var cell = _designer.Cell(_designer.AddContainer(0, 0));
        _designer.Take(Key.D3, Key.I);
        // Each pass clicks the same cell once more, and the third click removes the blocker, for
        // which Concat over an empty list gives "". A second blocker on the container would
        // lengthen the string and fail the comparison.
        foreach (var expected in (string[])["Black 1", "Ice 3", ""])
        {
            _designer.Undoably(() => _designer.Click(cell));
            Assert.Equal(
                expected,
                string.Concat(Level.ContainerBlockers.Select(static b => $"{b.Skin} {b.Durability}"))
            );
        }
    }

    /// <param name="refused">The mechanics that the first one rules out. The container takes all others.</param>
    [Theory]
    [InlineData(Key.O, "MTWED")]
    [InlineData(Key.I, "TRLD")]
    [InlineData(Key.R, "ITED")]
    [InlineData(Key.T, "IORLT")]
    [InlineData(Key.E, "ORLD")]
    [InlineData(Key.D, "IORLE")]
    [InlineData(Key.W, "OW")]
    public void Container_mechanics_rule_each_other_out(Key first, string refused)
    {
        var (container, other) = (_designer.AddContainer(0, 0), _designer.AddContainer(4, 0));
        Put(first, container, other);
        // Taken after the first mechanic is in place, so an equal snapshot later means that the
        // next one was refused.
        var before = _designer.Snapshot();
        foreach (var letter in "IOTRLWEDM")
        {
            Put(Enum.Parse<Key>($"{letter}"), container, other);
            Assert.True(refused.Contains(letter) == (before == _designer.Snapshot()), $"{letter} after {first}");
            if (!refused.Contains(letter))
                _designer.History.Undo();
        }
    }

    [Fact]
    public void Ties_are_made_with_two_presses_and_removed_with_the_right_button()
    {
        var (a, b, wide) = (
            _designer.AddContainer(-3, 0),
            _designer.AddContainer(0, 0),
            _designer.AddContainer(3, 0, columns: 3)
        );
        _designer.Take(Key.D3, Key.T);
        // Cells 2 and 4 are pressed, yet the tie is expected on slots 1 and 5, so the stored ends
        // are not simply the pressed numbers.
        _designer.Undoably(() => Press(_designer.Cell(wide, 2), _designer.Cell(wide, 4)));
        var (locker, slots) = (Level.HalfLockerContainers[0], Level.SlotsOf(wide));
        Assert.Equal((slots[1].ID, slots[5].ID), (locker.LeftSlotID, locker.RightSlotID));

        // This pair, one container of the default size and one three columns wide, is refused. The
        // same tool then accepts a and b, and a right click on b, the second of the two, is enough
        // to remove the box.
        Put(Key.W, a, wide);
        Assert.Empty(Level.FlippingBoxes);
        _designer.Undoably(() => Put(Key.W, a, b));
        _designer.Undoably(() => _designer.Click(_designer.Cell(b), MouseButton.Right));
        Assert.Empty(Level.FlippingBoxes);

        Put(Key.E, a, b);
        _designer.Undoably(() => Put(Key.N, a, b));
        // Linking the same pair again must not add a second link, so the blocker still lists just
        // one connection. The right click that follows removes the link but leaves the lid blocker
        // itself in place.
        Put(Key.N, a, b);
        Assert.Equal([Level.LinkedLidConnections[0].ID], Level.LinkedLidBlockers[0].Links);
        _designer.Undoably(() => _designer.Click(_designer.Cell(b), MouseButton.Right));
        Assert.Empty(Assert.Single(Level.LinkedLidBlockers).Links);

        _designer.Take(Key.D6);
        _designer.Undoably(() => Press(_designer.Cell(a), _designer.Cell(b)));
        // The reverse of a rope that already exists adds nothing. With a–b and b–wide the counts
        // are 1 for a, 2 for b and 1 for wide; removing the ropes at b leaves the other two
        // without any, so the list ends up empty.
        Press(_designer.Cell(b), _designer.Cell(a));
        _designer.Undoably(() => Press(_designer.Cell(b), _designer.Cell(wide)));
        Assert.Equal([1, 2, 1], Level.ContainerRopes.Select(static rope => rope.Linked.Count));
        _designer.Undoably(() => _designer.Click(_designer.Cell(b), MouseButton.Right));
        Assert.Empty(Level.ContainerRopes);
    }

    [Fact]
    public void A_curtain_is_placed_resized_moved_given_targets_and_mirrored()
    {
        _designer.Take(Key.D7);
        _designer.Undoably(() => _designer.Click(new(3, 1)));
        // This reference is kept across the resize, the move and the target edits below, so those
        // must change this same object instead of replacing it.
        var curtain = Level.Curtains[0];
        _designer.Undoably(() => _designer.Drag(new(3.8f, 0.2f), new(5.2f, 3)));
        Assert.Equal(new(4.8f, 2), curtain.Size);
        _designer.Undoably(() => _designer.Drag(new(3, 1), new(4, 2)));
        _designer.Undoably(() => _designer.Click(new(4, 2), modifiers: KeyModifiers.Control));
        _designer.Drag(new(4, 2), new(5.8f, 2), modifiers: KeyModifiers.Control, frames: 3);
        _designer.Undoably(() => _designer.Click(new(4, 2), MouseButton.Right, KeyModifiers.Control));
        // Targets holds a single group, and it is the size of that group that must be 4 after the
        // Control click, the drag and the removal.
        Assert.Equal(4, Assert.Single(curtain.Targets).Count);
        _designer.Undoably(() => _designer.Menu(new(4, 2), "Mirror X"));
        // The copy sits at index 1 with x negated, from 4 to -4. It keeps the size but takes over
        // no targets.
        Assert.Equal(
            (new(-4, 2), curtain.Size, 0),
            (Level.Curtains[1].Position, Level.Curtains[1].Size, Level.Curtains[1].Targets.Count)
        );
    }

    [Fact]
    public void An_open_window_shows_and_edits_the_object_it_was_last_opened_for()
    {
        var (first, second) = (_designer.AddContainer(0, 0), _designer.AddContainer(4, 0));
        Put(Key.I, first, second);
        // One press on the first container gives durability 1; two on the second move it on to
        // durability 3. The different values show which container a window writes to.
        Put(Key.I, second, first);
        Put(Key.I, second, first);
        _designer.Menu(_designer.Cell(first), "ContainerBlock");
        _designer.Type("Blocker Durability", "9");
        // The window is reopened for the second container with the 9 still unapplied. Apply must
        // neither write that 9 to either container nor go to the first one, so the durabilities
        // stay 1 and 3.
        _designer.Menu(_designer.Cell(second), "ContainerBlock");
        _designer.Host.Click("Apply");
        Assert.Equal([1, 3], Level.ContainerBlockers.Select(static blocker => blocker.Durability));

        _designer.Menu(_designer.Cell(first), "ContainerBlock");
        _designer.Type("Blocker Durability", "7");
        // Leaving with Escape instead of Apply must drop the typed 7 and release the blocker that
        // an open window holds.
        _designer.Host.Press(Key.Escape);
        _designer.Host.Press(Key.Escape);
        Assert.Equal(1, Level.ContainerBlockers[0].Durability);
        Assert.False(_designer.Get<UISolutionContext>().HasBlocker);
    }

    [Theory]
    [InlineData("Setup Level", "Amount Slots", 0, 1000)]
    [InlineData("Setup Level", "Conveyor Speed", 1, 100)]
    [InlineData("Setup Level", "Visible Layers", -7, 2000000000)]
    [InlineData("ContainerBlock", "Blocker Durability", -7, 2000000000)]
    [InlineData("Setup SlidingDoors", "Required Slots", 1, 1000)]
    [InlineData("Setup Blocker Lock", "Keys", 1, 999)]
    [InlineData("Setup Bomb", "Lifetime", 1, 2000000000)]
    [InlineData("FigGen Size", "Deep", 3, 50)]
    [InlineData("FigGen Size", "Height", 2, 50)]
    [InlineData("FigGen Size", "Hide Line", 1, 50)]
    public void Any_input_leaves_the_editor_usable_and_the_level_loadable(string row, string field, int least, int most)
    {
        _designer.Open("001");
        var container = _designer.AddContainer(7, 0);
        _designer.History.AddAction(new CreateFigureGeneratorUndo(new(7, 4), 0));
        // Adds the object that the tested row belongs to. None of these three mechanics needs a
        // second press, so Put ignores its last argument and the same container can be passed
        // twice.
        Put(
            row switch
            {
                "ContainerBlock" => Key.I,
                "Setup SlidingDoors" => Key.D,
                _ => Key.L,
            },
            container,
            container
        );
        _designer.Take(Key.D4, Key.B);
        _designer.Dab(_designer.Cell(container));
        _designer.Take(Key.None);
        var place = row == "FigGen Size" ? new(7, 4) : _designer.Cell(container);

        // The order matters, because each round starts from the value the last one stored. For
        // "Visible Layers" the first text stores -7, and the empty and non-numeric texts must
        // leave that -7 standing. For "Amount Slots" the same three rounds all end at 0, and the
        // two huge numbers at 1000.
        foreach (
            var (text, expected) in ((string, int)[])
                [("-7", least), ("", least), ("many", least), ("2000000000", most), ("1e99", most)]
        )
        {
            _designer.Menu(place, row);
            _designer.Type(field, text);
            // Pressed while the window is open, so it must not delete the container or generator
            // behind it, whose data is read back below.
            _designer.Host.Press(Key.Delete);
            _designer.Shot($"window-{field}");
            _designer.Host.Click("Apply");
            Assert.False(_designer.Get<UISolutionContext>().HasBlocker);
            Assert.Null(_designer.Get<PlayChecks>().FindRefusal(_designer.Text));
            Assert.Equal(expected, Stored(field));
        }
    }

    [Fact]
    public void Rope_colors_are_recorded_when_their_window_closes()
    {
        var container = _designer.AddContainer(0, 0);
        Put(Key.R, container, container);
        _designer.Undoably(() =>
        {
            _designer.Menu(_designer.Cell(container), "Setup Blocker Ropes");
            // The clicks choose 4, 2, 8. The first "Later" button moves 4 behind 2, and the last
            // button labelled 8 takes the 8 out again, which leaves 2, 4. The buttons are
            // collected anew for each click, so that the search sees the window's current content.
            foreach (var color in (string[])["4", "2", "8"])
                _designer.Host.Click(Buttons().First(button => button.Text == color));
            _designer.Host.Click(Buttons().First(static button => button.Hint == "Later"));
            _designer.Shot("ropes");
            _designer.Host.Click(Buttons().Last(static button => button.Text == "8"));
            _designer.ClickHint("Close");
        });
        Assert.Equal([2, 4], Level.ContainerPairBlockers[0].Colors);

        List<ToolButton> Buttons()
        {
            var buttons = new List<ToolButton>();
            _designer.Get<ContainerPairRopeWidget>().Body.Object.Collect(buttons);
            return buttons;
        }
    }

    [Fact]
    public void A_level_with_every_mechanic_is_saved_reopened_and_played()
    {
        var host = _designer.Host;
        ConveyorTests.Draw(_designer, new(-0.6f, -1.8f), "slsslsslssl");
        _designer.Take(Key.None);
        _designer.Menu(Level.ConveyorSegments[0].Position, "Set As Start");
        _designer.Menu(default, "Create Reverser");
        // Two rows of six: x runs from -5.5 to 5.5 in steps of 2.2, with y at 4 for the first six
        // and -4 for the rest. Only number 3 gets three columns.
        var c = Enumerable
            .Range(0, 12)
            .Select(i => _designer.AddContainer(i % 6 * 2.2f - 5.5f, i < 6 ? 4 : -4, i % 10, columns: i == 3 ? 3 : 2))
            .ToList();
        // The position in the array is the container's index. W at 6 also takes container 7 as its
        // partner, which is why 7 has no mechanic of its own.
        foreach (
            var (i, key) in ((Key[])[Key.M, Key.I, Key.O, Key.T, Key.R, Key.L, Key.W, Key.None, Key.E, Key.D]).Index()
        )
            Put(key, c[i], c[i + 1]);
        Put(Key.N, c[8], c[10]);
        _designer.Take(Key.D4);
        _designer.Dab(_designer.Cell(c[3], 5), MouseButton.Right);
        _designer.History.AddAction(new PairLockChangeColorsUndo(Level.ContainerPairBlockers, [0]));
        _designer.Take(Key.D6);
        Press(_designer.Cell(c[10]), _designer.Cell(c[11]));
        var blocks = _designer.AddContainer(-4.4f, 0, color: 3, columns: 3, rows: 3);
        // Eight brushes go to cells 0 to 7 of the nine, so the last cell stays plain.
        foreach (var (i, key) in ((Key[])[Key.M, Key.Q, Key.B, Key.J, Key.H, Key.Y, Key.K, Key.G]).Index())
        {
            _designer.Take(Key.D4, key);
            _designer.Dab(_designer.Cell(blocks, i));
        }
        _designer.History.AddAction(new CreateFigureGeneratorUndo(new(8, 0), 0));
        _designer.Take(Key.D4);
        _designer.Dab(_designer.Cell(Level.FigureGenerators[0]));
        _designer.Shot("palette-blocks");
        _designer.Take(Key.D1, Key.P);
        _designer.Click(Level.ConveyorSegments[3].Position);
        _designer.Take(Key.D7);
        _designer.Click(new(4.4f, 0));
        _designer.Click(new(4.4f, 0), modifiers: KeyModifiers.Control);
        _designer.Shot("curtain");
        _designer.Take(Key.D3, Key.T);
        // Only the first of the two presses a tie needs, so it stays unfinished. It must not reach
        // the level: the played game is expected to have a single half locker, the one from
        // container 3.
        _designer.Click(_designer.Cell(c[11], 3));
        _designer.Shot("marks");

        // The version is left out because saving changes it; everything else must survive the
        // save.
        var built = Designer.WithoutVersion(_designer.Text);
        host.Until(_designer.Library.SaveAsLevel("Mine", "all"));
        Assert.Equal(built, Designer.WithoutVersion(_designer.Text));
        host.Click("Play");
        _designer.WaitFor<CorePreviewState>();
        host.Step(120);
        _designer.Shot("marks-played");
        var played = _designer.Player.Level;
        Assert.Single(played.GetObjects<FigureGeneratorModel>().Single().GetRemaining());
        Assert.Equal(2, Assert.Single(played.GetFeatures<HalfLockerContainerModel>()).Blocked.Count);
        // I, R, L, E and D account for 1, 4, 5, 8 and 9. Container 7 is blocked as the partner of
        // 6, while 2, 3 and 6 have no active blocker.
        Assert.Equal(
            [1, 4, 5, 7, 8, 9],
            Enumerable
                .Range(1, 9)
                .Where(i => played.TryGetObject<ContainerModel>(c[i].ID, out var model) && model.HasActiveBlockers)
        );
    }

    /// <summary>
    /// Reads the value a window field has written. Objects are taken by index 0, so the tested one
    /// must be the first in its list. The last arm serves "Hide Line" and also catches any unknown
    /// name, so a new field needs an arm of its own.
    /// </summary>
    int Stored(string field) =>
        field switch
        {
            "Amount Slots" => Level.AmountSlots,
            "Conveyor Speed" => (int)Level.ConveyorSpeed,
            "Visible Layers" => Level.VisibleLayers,
            "Blocker Durability" => Level.ContainerBlockers[0].Durability,
            "Required Slots" => Level.SlidingDoors[0].Buttons,
            "Keys" => Level.ContainerPairBlockers[0].Colors.Count,
            "Lifetime" => Level.BombColors[0].Lifetime,
            "Deep" => Level.FigureGenerators[0].Size.X,
            "Height" => Level.FigureGenerators[0].Size.Y,
            _ => Level.FigureGenerators[0].HiddenLineX,
        };

    /// <summary>Applies a container mechanic, with a second press where it needs one.</summary>
    void Put(Key mechanic, ContainerData container, ContainerData other)
    {
        _designer.Take(Key.D3, mechanic);
        _designer.Click(_designer.Cell(container));
        // T ties two cells of one container, while W and N join two containers. The other
        // mechanics never look at the second container.
        if (mechanic is Key.T or Key.W or Key.N)
            _designer.Click(mechanic == Key.T ? _designer.Cell(container, 1) : _designer.Cell(other));
    }

    /// <summary>
    /// Uses whatever tool is in hand, so the caller must take one first.
    /// </summary>
    void Press(Vector2 first, Vector2 second)
    {
        _designer.Click(first);
        _designer.Click(second);
    }
}

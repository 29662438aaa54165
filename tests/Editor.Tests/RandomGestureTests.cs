namespace Editor.Tests;

public class RandomGestureTests
{
    static readonly MouseButton[] Buttons = [MouseButton.Left, MouseButton.Left, MouseButton.Right];
    static readonly KeyModifiers[] Modifiers =
    [
        KeyModifiers.None,
        KeyModifiers.None,
        KeyModifiers.Control,
        KeyModifiers.Alt,
    ];

    /// <summary>What a designer may do next. Every tool with recorded edits has entries here.</summary>
    static readonly Action<Designer, Random>[] Gestures =
    [
        (designer, random) => designer.Click(Place(random), Pick(Buttons, random), Pick(Modifiers, random)),
        (designer, random) =>
            designer.Drag(Place(random), Place(random), Pick(Buttons, random), Pick(Modifiers, random)),
        (designer, random) => designer.Drag(Place(random), Place(random)),
        (designer, random) => designer.Host.Press(Pick([Key.Z, Key.X, Key.C, Key.V, Key.V, Key.A], random)),
        (designer, random) => designer.Host.Press(Pick([Key.Z, Key.Y, Key.Y], random), KeyModifiers.Alt),
        (designer, random) => ClickAnyButton(designer, designer.Get<PaletteBar>(), random),
        (designer, random) => ClickAnyButton(designer, designer.Get<LayersNavbar>(), random),
        (designer, random) => designer.Host.Press(Pick([Key.C, Key.V], random), KeyModifiers.Alt),
        (designer, random) => designer.Host.Press(Pick([Key.Up, Key.Down, Key.Left, Key.Right], random)),
        (designer, random) => designer.Click(PlaceOnObject(designer, random)),
        (designer, random) =>
            designer.Click(PlaceOnObject(designer, random), Pick(Buttons, random), Pick(Modifiers, random)),
        (designer, random) =>
            designer.Drag(
                PlaceOnObject(designer, random),
                PlaceOnObject(designer, random),
                Pick(Buttons, random),
                Pick(Modifiers, random)
            ),
        (designer, random) => designer.Click(PlaceOnObject(designer, random), MouseButton.Right),
        (designer, random) => designer.Take(Key.D1 + random.Next(7)),
        (designer, random) => ClickAnyButton(designer, designer.Get<TowerLayersNavbar>(), random),
        (designer, random) => ClickAnyButton(designer, designer.Get<PictureBoxNavbar>(), random),
        (designer, random) => designer.Drag(Place(random), Place(random), MouseButton.Middle),
        (designer, random) =>
        {
            if (
                designer.Level.GetAllObjects().Where(record => record is TowerData or PictureBoxData).ToList()
                is [_, ..] owners
            )
                designer.Click(Pick(owners, random).GetPosition(), MouseButton.Right);
        },
    ];

    /// <summary>Sequences that chance alone would rarely hit. They change the tool, so they get phases of their own.</summary>
    static readonly Action<Designer, Random>[] Sequences =
    [
        ApplyMechanic,
        ApplyMechanic,
        DrawSegments,
        OpenSettings,
        LinkLid,
        PaintSlotOnly,
        PlacePainter,
        UseSelectionMenu,
    ];

    /// <summary>The menu rows that are chosen when a gesture opens a menu.</summary>
    static readonly string[] Rows =
    [
        "Move To Layer",
        "Delete",
        "Clear Layer",
        "Copy",
        "Paste",
        "Flip X",
        "Flip Y",
        "Mirror X",
        "Mirror Y",
        "Shift Color",
        "Setup Level",
        "Setup Portals",
        "Set As Start",
        "Reverse Direction",
        "Create Reverser",
        "ContainerBlock",
        "Setup SlidingDoors",
        "Setup Blocker Lock",
        "Setup Blocker Ropes",
        "Setup Bomb",
        "FigGen Size",
        "Generator Directions",
        "Delete Curtain",
        "Remove Layer",
        "Create Tower",
        "Edit Tower",
        "Delete Tower",
        "Create Picture Box",
        "Edit Picture Box",
        "Delete Picture Box",
    ];

    [Theory]
    [InlineData("011", 1)]
    [InlineData("160", 2)]
    [InlineData("200", 3)]
    [InlineData("300", 4)]
    [InlineData("025", 5, true)]
    public void Undoing_all_gives_the_first_level_and_redoing_all_the_last(
        string levelId,
        int seed,
        bool inGenerator = false
    )
    {
        using var designer = new Designer();
        var random = new Random(seed);
        designer.Open(levelId);
        if (inGenerator)
        {
            designer.History.AddAction(new CreateGeneratorUndo(new(8, 0), 0));
            designer.Menu(new(8, 0), "Generator Mode");
        }
        var first = designer.Text;
        designer.Take(Key.D5);
        designer.Host.Click("2x2");
        for (var i = 0; i < 1200; i++)
        {
            Pick(i % 200 < 70 ? Sequences : Gestures, random)(designer, random);
            AnswerMenu(designer, random);
            AnswerWindow(designer, random);

            // A container's mystery flag is not recorded.
            if (
                designer.Get<PaintManager>().BrushEditMode == BrushEditMode.ColorContainer
                && designer.Get<PaintBlockContext>().Mechanic == LevelObjectType.MysteryBlock
            )
                designer.Host.Press(Key.M);
            if (designer.Level.ConveyorPainters is [var painter])
                Assert.Equal(designer.Level.GetHiddenColors().Order(), painter.Colors.Order());
        }
        var history = designer.History;
        while (history.RedoAvailable)
            history.Redo();
        var last = designer.Text;
        Assert.NotEqual(first, last);

        while (history.UndoAvailable)
            history.Undo();
        designer.Host.Step();
        Assert.Equal(first, designer.Text);
        while (history.RedoAvailable)
            history.Redo();
        Assert.Equal(last, designer.Text);

        LevelCheck.Run(LevelData.Parse(last), new());
        designer.Host.Until(designer.Library.SaveAsLevel("Random", "last"));
        Assert.Null(designer.Info);
        Assert.Equal(Designer.WithoutVersion(last), Designer.WithoutVersion(designer.Text));
    }

    static void ApplyMechanic(Designer designer, Random random)
    {
        if (designer.Level.CellBlocks.Count == 0)
            return;
        var onContainer = random.Next(2) == 0;
        designer.Take(
            onContainer ? Key.D3 : Key.D4,
            Enum.Parse<Key>($"{Pick([.. onContainer ? "IOTRLWNED" : "MQBJHHYKG"], random)}")
        );
        var container = Pick(designer.Level.CellBlocks, random);
        designer.Dab(Near(container, random));
        designer.Dab(Near(random.Next(2) == 0 ? container : Pick(designer.Level.CellBlocks, random), random));
    }

    static void LinkLid(Designer designer, Random random)
    {
        if (designer.Level.CellBlocks.Count == 0)
            return;
        var lid = Near(Pick(designer.Level.CellBlocks, random), random);
        designer.Take(Key.D3, Key.E);
        designer.Click(lid);
        designer.Take(Key.D3, Key.N);
        designer.Click(lid);
        designer.Click(Near(Pick(designer.Level.CellBlocks, random), random));
    }

    static void PaintSlotOnly(Designer designer, Random random)
    {
        designer.Take(Key.D3);
        designer.Get<PaletteBar>().SelectColor(random.Next(10));
        designer.Drag(Place(random), Place(random), modifiers: KeyModifiers.Control, frames: 6);
    }

    /// <summary>Puts the painter on an upright segment, or takes it to the other side, or removes it.</summary>
    static void PlacePainter(Designer designer, Random random)
    {
        var upright = designer.Level.ConveyorSegments.FindAll(static segment =>
            segment is { Type: SegmentType.Line, Rotation: 1 or 3 }
        );
        var segment = designer.Level.ConveyorPainters is [var painter, ..]
            ? designer.Get<LevelModelEditor>().Records.OwnerOf(painter)
            : upright.Shuffle(random).FirstOrDefault();
        designer.Take(Key.D1, Key.P);
        if (segment != null)
            designer.Click(Vector2.Clamp(segment.GetPosition(), new(-6), new(6)), Pick(Buttons, random));
    }

    static void UseSelectionMenu(Designer designer, Random random)
    {
        if (designer.Level.CellBlocks.Count == 0)
            return;
        designer.Take(Key.D5);
        designer.Click(Near(Pick(designer.Level.CellBlocks, random), random), MouseButton.Right);
        designer.Host.Step();
        if (designer.Host.FindAll<ToolButton>().Exists(static row => row.Text == "Copy"))
            designer.Host.Click(Pick(["Copy", "Flip X", "Flip Y"], random));
    }

    static void DrawSegments(Designer designer, Random random)
    {
        var place = Place(random);
        designer.Take(Key.D1);
        designer.Click(place);
        for (var i = random.Next(5); i > 0; i--)
            designer.Click(place, modifiers: KeyModifiers.Control);
        foreach (var step in (float[])[-0.6f, -1.2f])
            designer.Click(place + new Vector2(step, 0));
    }

    /// <summary>Opens the menu on something that has a window of its own.</summary>
    static void OpenSettings(Designer designer, Random random)
    {
        var (level, records) = (designer.Level, designer.Get<LevelModelEditor>().Records);
        List<ILevelRecord> owners =
        [
            .. level.ContainerBlockers,
            .. level.SlidingDoors,
            .. level.ContainerPairBlockers,
            .. level.BombColors,
            .. level.Generators,
            .. level.FigureGenerators,
        ];
        if (owners.Count == 0 || random.Next(8) == 0)
        {
            designer.Take(Key.D5);
            designer.Host.Click(Pick(["GNR", "Fig GNR"], random));
            designer.Click(Place(random));
            return;
        }
        var record = Pick(owners, random);
        while (records.OwnerOf(record) is { } owner)
            record = owner;
        designer.Take(Key.None);
        designer.Click(Near((ObjectData)record, random), MouseButton.Right);
    }

    static Vector2 Near(ObjectData record, Random random) =>
        Vector2.Clamp(record.GetPosition() + Place(random) / 10, new(-6), new(6));

    static void AnswerMenu(Designer designer, Random random)
    {
        if (designer.Host.FindAll<InputCover>() is not [.., var menu])
            return;
        designer.Host.Step();
        var rows = ButtonsOf(menu).FindAll(row => Rows.Contains(row.Text));

        // The rows that every menu has would crowd the others out.
        if (random.Next(2) > 0)
            rows.RemoveAll(static row => row.Text is "Setup Level" or "Flip X" or "Flip Y" or "Shift Color" or "Paste");
        if (rows.Count > 0 && random.Next(3) > 0)
            designer.Host.Click(Pick(rows, random));
        else
            designer.Host.Press(Key.Escape);
    }

    /// <summary>Changes something in the window that a menu row has opened, and closes it.</summary>
    static void AnswerWindow(Designer designer, Random random)
    {
        if (designer.Host.FindAll<WindowHeader>() is not [.., var header])
            return;
        var host = designer.Host;
        var window = header.FieldRow();
        host.Step();
        if (designer.Get<SetupConveyorPortalsWidget>().IsVisible)
            foreach (
                var segment in designer
                    .Level.ConveyorSegments.FindAll(static segment => segment.Type >= SegmentType.Portal)
                    .Shuffle(random)
            )
                designer.Click(segment.Position);
        else if (window.Object.Find<TextField>() is { } field)
        {
            host.Click(field);
            host.Press(Key.A, KeyModifiers.Control);
            host.Type($"{random.Next(-1, 7)}");
        }
        else if (
            ButtonsOf(window).FindAll(static button => button.Text is "Top" or "Left" or "1" or "2") is [_, ..] choices
        )
            host.Click(Pick(choices, random));
        var buttons = ButtonsOf(window);
        if (buttons.Count > 0)
            host.Click(buttons.Find(static button => button.Text == "Apply") ?? buttons[0]);
    }

    /// <summary>Returns a place on or just beside a random object, where its handles are.</summary>
    static Vector2 PlaceOnObject(Designer designer, Random random)
    {
        var level = designer.Level;
        List<Vector2> places =
        [
            level.Reverser?.Position ?? default,
            .. level
                .GetAllObjects()
                .Where(static record => record is ConveyorSegmentData || record.GetLayer() != null)
                .Select(Placement.GetPosition),
        ];
        var place =
            Pick(places, random)
            + Pick([new(0.1f), new(0.6f, 0.1f), new(0.1f, -0.6f), new Vector2(0.8f, -0.8f)], random)
                * Pick([1, -1], random);
        return Vector2.Clamp(place, new(-6), new(6));
    }

    static void ClickAnyButton(Designer designer, Element bar, Random random)
    {
        // Sorting a tower's layers empties the history.
        var buttons = ButtonsOf(bar)
            .FindAll(button => button.ViewBox.Max.X < bar.Size.X && button.Hint != TowerLayersNavbar.SortHint);
        if (buttons.Count == 0)
            return;
        var (min, max) = Pick(buttons, random).ViewBox;
        designer.Host.Click((min + max) / 2, random.Next(12) == 0 ? MouseButton.Right : MouseButton.Left);
    }

    static List<ToolButton> ButtonsOf(Element parent)
    {
        var buttons = new List<ToolButton>();
        parent.Object.Collect(buttons);
        return buttons;
    }

    static Vector2 Place(Random random) => new(random.NextSingle() * 12 - 6, random.NextSingle() * 12 - 6);

    static T Pick<T>(IReadOnlyList<T> items, Random random) => items[random.Next(items.Count)];
}

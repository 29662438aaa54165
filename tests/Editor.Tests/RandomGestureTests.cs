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
    ];

    /// <summary>The menu rows that are chosen when a gesture opens a menu.</summary>
    static readonly string[] Rows = ["Move To Layer", "Delete", "Clear Layer"];

    [Theory]
    [InlineData("011", 1)]
    [InlineData("160", 2)]
    [InlineData("200", 3)]
    [InlineData("300", 4)]
    public void Undoing_all_gives_the_first_level_and_redoing_all_the_last(string levelId, int seed)
    {
        using var designer = new Designer();
        var random = new Random(seed);
        designer.Open(levelId);
        var first = designer.Text;
        designer.Host.Press(Key.D5);
        designer.Host.Click("2x2");
        for (var i = 0; i < 600; i++)
        {
            Pick(Gestures, random)(designer, random);
            AnswerMenu(designer, random);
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

    static void AnswerMenu(Designer designer, Random random)
    {
        if (designer.Host.FindAll<InputCover>() is not [.., var menu])
            return;
        designer.Host.Step();
        var rows = ButtonsOf(menu).FindAll(row => Rows.Contains(row.Text));
        if (rows.Count > 0 && random.Next(3) > 0)
            designer.Host.Click(Pick(rows, random));
        else
            designer.Host.Press(Key.Escape);
    }

    static void ClickAnyButton(Designer designer, Element bar, Random random)
    {
        var buttons = ButtonsOf(bar).FindAll(button => button.ViewBox.Max.X < bar.Size.X);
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

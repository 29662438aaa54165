namespace Editor.Viewport;

/// <summary>The areas of the editor's screen. Panels append themselves in the order of <see cref="EditorTables.Panels"/>.</summary>
sealed class EditorLayout : Column, IDrawn
{
    public EditorLayout(ToolRoot root)
    {
        Gap = 0;
        Align = Align.Stretch;
        var middle = new Row
        {
            Gap = 0,
            Align = Align.Stretch,
            Grow = 1,
        };
        middle.Add([Center, Side]);
        Add([Top, middle, Bottom]);
        Object.MoveTo(root.Object, 0);
    }

    /// <summary>The bars above the level.</summary>
    public Column Top { get; } = Stack();

    /// <summary>The level and the bar directly below it.</summary>
    public Column Center { get; } = Stack(grow: 1);

    /// <summary>The panels to the right of the level. Each gives its own width.</summary>
    public Column Side { get; } = Stack();

    public Column Bottom { get; } = Stack();

    public void Draw(Painter painter) => painter.Fill(Vector2.Zero, Size, ToolArt.Table);

    static Column Stack(float grow = 0) =>
        new()
        {
            Gap = 0,
            Align = Align.Stretch,
            Grow = grow,
        };
}

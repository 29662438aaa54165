using SkiaSharp;

namespace Editor.Windows;

/// <summary>The editor's look: flat, dense and gray, so that the level is the only color on the screen.</summary>
static class ToolArt
{
    public const float BarHeight = 44,
        ControlHeight = 28,
        RowHeight = 24,
        Gap = 6;

    /// <summary>The size of the kit's scroll bars relative to the game's.</summary>
    public const float ScrollBarScale = 0.33f;

    public static readonly Color Table = Color.Parse("1B1C29"),
        Bar = Color.Parse("262839"),
        Control = Color.Parse("363950"),
        Field = Color.Parse("181925"),
        Seam = Color.Parse("41445E"),
        Text = Color.Parse("E6E8F5"),
        Quiet = Color.Parse("9A9EBD"),
        Chosen = Color.Parse("6A58E8"),
        Mark = Color.Parse("5AD3FF"),
        Good = Color.Parse("1F9A55"),
        Danger = Color.Parse("C23B4E"),
        Warning = Color.Parse("FFB93D");

    public static readonly TextStyle Plain = new(13, false),
        Bold = new(13, true);

    /// <summary>A white rounded box, to be tinted.</summary>
    public static readonly Sprite Face = Box(Color.White, Color.White);

    public static readonly Sprite Inlay = Box(Field, Seam);

    public static readonly TextFieldLook FieldLook = new(Inlay, Plain, ControlHeight, 10, 1.5f)
    {
        Focused = Box(Field, Mark),
    };

    /// <summary>The sheet of tool windows, menus and dialogs. Only what floats has a shadow.</summary>
    public static readonly Sprite Floating = new Recipe("tool.floating", new(60, 60), 36, 24, (canvas, r) =>
    {
        using var sheet = Shapes.Box(r, 8);
        canvas.Soft(sheet, new SKColor(7, 6, 15, 150), 9, 7);
        canvas.Fill(sheet, Bar.ToSkia());
        canvas.Line(sheet, Seam.ToSkia(), 1);
    });

    /// <summary>Returns a white line drawing on a square of 24 units.</summary>
    public static Sprite Sign(string path) => new Recipe($"tool.sign.{path}", new(24, 24), 2, 0, (canvas, _) =>
        {
            using var lines = SKPath.ParseSvgPathData(path);
            canvas.Line(lines, SKColors.White, 1.8f);
        });

    static Sprite Box(Color fill, Color edge) => new Recipe($"tool.box.{fill}.{edge}", new(20, 20), 1, 8, (canvas, r) =>
        {
            using var box = Shapes.Box(r.Grown(-0.5f), 5);
            canvas.Fill(box, fill.ToSkia());
            canvas.Line(box, edge.ToSkia(), 1);
        });
}

namespace Editor.Windows;

/// <summary>Creates the editor's labels. Their texts are English and are not translated.</summary>
static class ToolText
{
    public static Label Of(string text, Color? color = null) =>
        new(TextKey.Literal(text))
        {
            Style = ToolArt.Plain,
            Side = Side.Start,
            Language = "en",
            Ink = new(color ?? ToolArt.Text),
        };

    public static Label Quiet(string text) => Of(text, ToolArt.Quiet);

    public static Label Heading(string text)
    {
        var label = Of(text);
        label.Style = ToolArt.Bold;
        return label;
    }
}

/*
 * Breaks a text into lines of at most 62 characters and shows them through a recycling list, which
 * asks for each line by index. The Copy button puts the text on the clipboard as it was passed to
 * Show, without the added breaks.
 */
using Engine.Graphics;

namespace Game.Services.Admin;

/// <summary>Shows a text of any length in a scrolling list of lines.</summary>
sealed class InfoView : Column
{
    const int LineLength = 62;

    readonly RecyclingList<Label> _list;
    List<string> _lines = [];
    string _text = "";

    public InfoView(IPlatform platform, Action close)
    {
        Align = Align.Stretch;
        _list = new(40, CreateLine, (label, index) => label.SetLiteral(_lines[index])) { Gap = 0, Grow = 1 };
        Add(_list);
        Add(new Flow { new AdminButton("Copy", () => platform.Clipboard = _text), new AdminButton("Back", close) });
    }

    public void Show(string text)
    {
        _text = text;
        // Line endings are unified first, so "\r\n" leaves no stray character. A line of 130
        // characters becomes pieces of 62, 62 and 6, and an empty line stays as one empty entry.
        _lines = [.. text.ReplaceLineEndings("\n").Split('\n').SelectMany(Break)];
        // The lines are replaced before the count, because the list's callback indexes into them.
        _list.Count = _lines.Count;
        _list.Scroll.Offset = 0;
    }

    // Labels trim ordinary spaces, which would lose the indentation.
    static IEnumerable<string> Break(string line) =>
        line.Replace(' ', '\u00A0').Chunk(LineLength).Select(letters => new string(letters)).DefaultIfEmpty("");

    static Label CreateLine() =>
        new()
        {
            Style = new(30, false),
            Side = Side.Start,
            MaxLines = 1,
            Language = "en",
        };
}

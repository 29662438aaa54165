using Engine.Graphics;

namespace Core.Launcher;

/// <summary>Shows the log with filters, newest line first, and the selected line in full.</summary>
sealed class DebugConsoleView : Panel
{
    /// <summary>Longer texts are cut off on screen, but copied whole.</summary>
    const int MaxRowLength = 160,
        MaxDetailLength = 3000;

    readonly DebugConsole _console;
    readonly Input _input;
    readonly Tabs _level = new(TextKey.Literal("All"), TextKey.Literal("Warnings"), TextKey.Literal("Errors"));
    readonly TextField _search = new(TextKey.Literal("Search"));
    readonly Label _details = NewLabel();
    readonly ScrollArea _detailsArea;
    readonly RecyclingList<LineRow> _list;
    List<DebugConsole.Entry> _lines = [];
    IDisposable? _back;
    int _version = -1;

    public DebugConsoleView(DebugConsole console, Input input, IPlatform platform)
    {
        _console = console;
        _input = input;
        Object.Name = nameof(DebugConsole);
        Object.SurvivesSceneChange = true;
        Sorting = LoadingScreens.Sorting + 100;
        Place = Place.Fill(16);
        _level.Changed = _ => _version = -1;
        _search.Changed = _ => _version = -1;
        _list = new(84, () => new LineRow(ShowDetails), (row, index) => row.Show(_lines[^(index + 1)]))
        {
            Gap = 4,
            Grow = 3,
        };
        _detailsArea = new(_details) { Grow = 1 };
        _detailsArea.Object.IsActiveSelf = false;
        foreach (var part in (Element[])[_level, _search, _list, _detailsArea])
            Add(part);
        Add(
            new Wrap
            {
                new Button(TextKey.Literal("Copy"), () => platform.Clipboard = string.Join('\n', _lines), Theme.Brand),
                new Button(TextKey.Literal("Clear"), console.Clear, Theme.Steel),
                new Button(TextKey.Literal("Close"), console.Toggle, Theme.Steel),
            }
        );
    }

    protected override void Enabled() => _back = _input.OnBack(_console.Toggle);

    protected override void Disabled() => _back?.Dispose();

    protected override void Update(float dt)
    {
        if (_version == _console.Version)
            return;
        _version = _console.Version;
        _lines = _console.Find((LogLevel)Math.Max(0, _level.SelectedIndex), _search.Value);
        _list.Count = _lines.Count;
    }

    void ShowDetails(DebugConsole.Entry line)
    {
        _details.SetLiteral(Shorten(line.ToString(), MaxDetailLength));
        _detailsArea.Object.IsActiveSelf = true;
        _detailsArea.Offset = 0;
    }

    static Label NewLabel() =>
        new()
        {
            Style = new(28, false),
            Side = Side.Start,
            Language = "en",
        };

    static string Shorten(string text, int length) => text.Length <= length ? text : text[..length] + "…";

    sealed class LineRow : Pressable
    {
        readonly Label _text = NewLabel();
        DebugConsole.Entry _line = null!;

        public LineRow(Action<DebugConsole.Entry> select)
        {
            Clicked = () => select(_line);
            _text.MaxLines = 2;
            Add(_text);
        }

        public void Show(DebugConsole.Entry line)
        {
            _line = line;
            var text = Shorten(line.Text.ReplaceLineEndings(" "), MaxRowLength);
            _text.SetLiteral(
                line.Level switch
                {
                    LogLevel.Error => $"<color=red>{text}</color>",
                    LogLevel.Warning => $"<color=#D98200>{text}</color>",
                    _ => text,
                }
            );
        }
    }
}

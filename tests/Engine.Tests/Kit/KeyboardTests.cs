using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public sealed class KeyboardTests : IDisposable
{
    readonly HeadlessHost _host = new();
    readonly List<string> _pressed = [];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Focus_visits_only_reachable_elements()
    {
        _host.Canvas.Add(Named("Below"));
        _host.Canvas.Add(
            new WindowFrame("Title")
            {
                Named("Head"),
                new Wrap { Named("Left"), Named("Right") },
                Named("Waist"),
                new Row
                {
                    new Label { Grow = 1 },
                    Named("Side"),
                },
                Named("Foot"),
            }
        );
        _host.Step();

        foreach (var key in new[] { Key.Tab, Key.Down, Key.Right, Key.Down, Key.Down, Key.Down })
        {
            _host.Press(key);
            _host.Press(Key.Enter);
        }

        Assert.Equal(["Head", "Left", "Right", "Waist", "Side", "Foot"], _pressed);
    }

    [Fact]
    public void A_list_scrolls_along_with_the_focus()
    {
        var rows = new Column();
        for (var i = 1; i <= 20; i++)
            rows.Add(Named($"Row {i}"));
        _host.Canvas.Add(new ScrollArea(rows) { Place = Place.Center(600, 500) });
        _host.Step();

        for (var i = 0; i < 20; i++)
            _host.Press(Key.Tab);
        _host.Press(Key.Enter);

        Assert.Equal(["Row 20"], _pressed);
    }

    [Fact]
    public void A_text_field_supports_editing()
    {
        var field = new TextField(maxLength: 12);
        _host.Canvas.Add(field);
        _host.Step();
        _host.Click(field);
        Assert.True(_host.Loop.Input.WantsText);

        _host.Type("Ana 🙂Лев");
        Assert.Equal("Ana Лев", field.Value); // no font has the emoji

        foreach (var key in new[] { Key.Home, Key.Delete, Key.End, Key.Backspace })
            _host.Press(key);
        Assert.Equal("na Ле", field.Value);

        foreach (var key in new[] { Key.SelectAll, Key.Cut, Key.Paste, Key.Paste, Key.Paste })
            _host.Press(key);
        Assert.Equal("na Леna Леna", field.Value);
    }

    Button Named(string name) => new(name, () => _pressed.Add(name));
}

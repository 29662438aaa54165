using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public sealed class LabelTests : IDisposable
{
    readonly HeadlessHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData("Play", 38, 1)]
    [InlineData("Play on and on", 29, 1)]
    [InlineData("Play on until the last tray has left the table", 23, 1)]
    public void A_text_gets_smaller_before_it_is_cut(string words, float size, int lines)
    {
        var text = Fit(words, width: 210, maxLines: 1);

        Assert.Equal((lines, size), (text.LineCount, MathF.Round(text.Style.Size)));
        Assert.True(text.Size.X <= 210);
    }

    [Fact]
    public void Labels_of_a_group_share_the_smallest_size_that_one_of_them_needs()
    {
        var group = new RichTextGroup();
        var labels = new[] { "Go", "Play on and on", "Stop" }.Select(Make).ToList();
        _host.Step(2);
        Assert.Equal([29f, 29, 29], Sizes());

        labels[1].Set("Play");
        _host.Step(2);
        Assert.Equal([38f, 38, 38], Sizes());
        var layout = _host.Loop.Scene.LayoutVersion;
        _host.Step(5);
        Assert.Equal(layout, _host.Loop.Scene.LayoutVersion);

        IEnumerable<float> Sizes() => labels.Select(label => MathF.Round(label.Text!.Style.Size));

        Label Make(string words)
        {
            var label = new Label(words)
            {
                MaxLines = 1,
                Group = group,
                Place = Place.Center(210, 200),
            };
            _host.Canvas.Add(label);
            return label;
        }
    }

    [Fact]
    public void Text_shrinks_before_a_word_is_broken() =>
        Assert.False(Fit("Donaudampfschiff", width: 270, maxLines: 9).BreaksWords);

    [Fact]
    public void A_Japanese_count_stays_with_its_number() =>
        Assert.Equal(
            Fit("6本ああああ", width: 300, maxLines: 1).Size.X,
            Fit("ああああ\u200B6本ああああ", width: 300, maxLines: 2).Size.X
        );

    [Theory]
    [InlineData("left: 36", 150)]
    [InlineData("left: \u200E+36", 175)]
    public void A_number_stays_with_its_label(string end, float width) =>
        Assert.Equal(Fit(end, width: 300, maxLines: 1).Size.X, Fit("I " + end, width, maxLines: 2).Size.X);

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_text_beside_something_takes_more_lines_before_it_gets_smaller(float grow)
    {
        var label = new Label("What this event is about, and how it is won") { Grow = grow };
        var row = new Row
        {
            new Element { FixedSize = new(200, 20) },
            label,
        };
        row.Place = Place.Center(500);
        _host.Canvas.Add(row);
        _host.Step();

        Assert.Equal(label.Style.Size, label.Text!.Style.Size);
        Assert.True(label.Text.Size.Y <= label.Size.Y);
    }

    [Fact]
    public void Setting_an_unchanged_property_keeps_the_text_on_screen()
    {
        var label = new Label(TextKey.Literal("20")) { Language = "en" };
        _host.Canvas.Add(label);
        _host.Step();

        label.Language = "en";
        _host.Step();

        Assert.NotNull(label.Text);
    }

    [Fact]
    public void Text_follows_the_language()
    {
        var label = new Label("hello");
        label.Set("hello", "Ana");
        _host.Canvas.Translate = (_, arguments) => $"Hi {arguments[0]}";
        _host.Canvas.Add(label);
        _host.Step();
        var before = _host.Pixels();

        _host.Canvas.Language = "ar";
        _host.Canvas.Translate = (_, arguments) => $"مرحبا {arguments[0]}";
        _host.Step();

        Assert.Equal("مرحبا Ana", label.Words);
        Assert.NotEqual(before, _host.Pixels());
    }

    [Fact]
    public void A_format_error_is_logged_and_the_label_still_shows()
    {
        _host.Expect("'{0} coins' with 1 arguments");
        _host.Canvas.Translate = (key, _) => string.Format(key);
        var label = new Label();
        label.Set("{0} coins", 5);
        _host.Canvas.Add(label);

        _host.Step(3);

        Assert.True(label.Size.X > 0);
    }

    Text Fit(string words, float width, int maxLines)
    {
        var label = new Label(words) { MaxLines = maxLines, Place = Place.Center(width, 200) };
        _host.Canvas.Add(label);
        _host.Step();
        return label.Text!;
    }
}

using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public sealed class PointerTests : IDisposable
{
    readonly HeadlessHost _host = new();
    int _clicks;

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_label_works_the_switch_if_that_is_the_only_control_in_its_row(bool hasButton, bool expected)
    {
        var label = new Label("Music") { Grow = 1 };
        var toggle = new Toggle();
        var row = new Card { label, toggle };
        row.Place = Place.Center(900);
        if (hasButton)
            row.Add(new SquareButton(Sign.Help));
        Show(row);

        _host.Click(label);

        Assert.Equal(expected, toggle.IsOn);
    }

    [Fact]
    public void A_button_counts_a_press_that_ends_on_it()
    {
        var button = Show(new Button("Play", () => _clicks++) { Place = Place.Center(300, 126) });
        var middle = CanvasDesign.Portrait.Size / 2;

        _host.Click("Play");
        Assert.Equal((1, true), (_clicks, _host.Canvas.IsPointerOnControl));

        _host.Drag(middle, middle + new Vector2(0, 400)); // slipped off
        Assert.Equal((1, false), (_clicks, _host.Canvas.IsPointerOnControl));

        // It shrinks while it is held, but the player has not moved.
        var corner = middle + new Vector2(149, 62);
        _host.Drag(corner, corner);
        Assert.Equal(2, _clicks);

        button.IsInteractable = false;
        _host.Click("Play");
        Assert.Equal((2, false), (_clicks, _host.Canvas.IsPointerOnControl));
    }

    [Fact]
    public void A_click_timeout_ignores_a_double_click()
    {
        Show(new Button("Buy", () => _clicks++) { Place = Place.Center(300, 126), ClickTimeout = 0.5f });
        _host.Click("Buy");
        _host.Click("Buy");
        Assert.Equal(1, _clicks);
        _host.Step(30);
        _host.Click("Buy");
        Assert.Equal(2, _clicks);
    }

    [Fact]
    public void A_new_bar_animation_replaces_the_running_one()
    {
        var bar = Show(new ProgressBar { Mode = ProgressBarMode.Speed, Speed = 2 });
        var first = bar.UpdateValue(1, instantly: false);
        _host.Step(6);
        var second = bar.UpdateValue(0, instantly: false);
        Assert.True(first.IsCompletedSuccessfully);
        _host.Until(second);
        _host.Step(60);
        Assert.Equal(0, bar.Value);

        bar.UpdateValue(1, instantly: false).Forget();
        bar.Value = 0.3f;
        _host.Step(60);
        Assert.Equal(0.3f, bar.Value);
    }

    [Fact]
    public void A_press_is_cancelled_when_input_is_blocked()
    {
        var button = Show(new Button("Play", () => _clicks++) { Place = Place.Center(300, 126) });
        _host.Loop.Input.Post(new PointerEvent(PointerKind.Down, CanvasDesign.Portrait.Size / 2));
        _host.Step(20);
        Assert.True(button.Object.Scale.X < 1);

        using (_host.Loop.Input.Block())
            _host.Step(30);
        _host.Loop.Input.Post(new PointerEvent(PointerKind.Up, CanvasDesign.Portrait.Size / 2));
        _host.Step();

        Assert.Equal(0, _clicks);
        Assert.Equal(1, button.Object.Scale.X, 0.001);
    }

    [Fact]
    public void A_list_takes_over_a_press_that_moves_on()
    {
        var rows = new Column { Gap = 0 };
        for (var i = 0; i < 20; i++)
            rows.Add(new Button($"Row {i}", () => _clicks++));
        var list = Show(new ScrollArea(rows) { Place = Place.Center(600, 1000) });
        var at = CanvasDesign.Portrait.Size / 2;

        _host.Drag(at, at + new Vector2(0, 15));
        Assert.Equal((1, 0), (_clicks, list.Offset));

        _host.Drag(at, at + new Vector2(0, 300), frames: 6);
        Assert.Equal(1, _clicks);
        Assert.InRange(list.Offset, 300, 360);

        _host.Step(60);
        Assert.True(list.Offset > 400, "a thrown list goes on");

        _host.Loop.Input.Post(new PointerEvent(PointerKind.Wheel, at, -100));
        _host.Step();
        Assert.Equal((0f, list.MaxOffset), (list.Position, list.Offset));

        // One notch glides there instead of jumping.
        _host.Loop.Input.Post(new PointerEvent(PointerKind.Wheel, at, 1));
        _host.Step();
        Assert.InRange(list.Offset, list.MaxOffset - 100, list.MaxOffset - 1);
        _host.Step(60);
        Assert.Equal(list.MaxOffset - 240, list.Offset, 1f);

        // A list that is put somewhere else stays there.
        _host.Loop.Input.Post(new PointerEvent(PointerKind.Wheel, at, -1));
        _host.Step();
        list.Offset = list.Velocity = 0;
        _host.Step(10);
        Assert.Equal(0, list.Offset);
    }

    [Fact]
    public void A_list_keeps_its_middle_when_the_window_is_resized_during_a_drag()
    {
        var rows = new Column { Gap = 0 };
        for (var i = 0; i < 40; i++)
            rows.Add(new Element { FixedSize = new(600, 100) });
        var list = Show(
            new ScrollArea(rows)
            {
                Place = Place.Center(600) with { AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 1) },
            }
        );
        _host.Canvas.Design = CanvasDesign.Page;
        _host.Step();
        list.Offset = 1000;
        var middle = list.Offset + list.Size.Y / 2;
        Post(PointerKind.Down, 1000);
        Post(PointerKind.Move, 1050);
        Assert.Equal(1050, list.Offset, 1f);

        _host.Resize(1920, 1080);
        Post(PointerKind.Move, 400);
        Assert.InRange(list.Offset + list.Size.Y / 2, middle, middle + 200);

        list.Offset = list.MaxOffset;
        _host.Resize(1080, 1920);
        Assert.Equal(0, list.Position);

        void Post(PointerKind kind, float y)
        {
            _host.Loop.Input.Post(new PointerEvent(kind, new(_host.Canvas.ViewSize.X / 2, y)));
            _host.Step();
        }
    }

    [Fact]
    public void A_release_counts_only_after_its_press()
    {
        Show(new UIVeil(() => _clicks++));
        var middle = CanvasDesign.Portrait.Size / 2;
        using (_host.Loop.Input.Block())
        {
            _host.Loop.Input.Post(new PointerEvent(PointerKind.Down, middle));
            _host.Step();
        }
        _host.Loop.Input.Post(new PointerEvent(PointerKind.Up, middle));
        _host.Step();
        Assert.Equal(0, _clicks);

        _host.Click(middle);
        Assert.Equal(1, _clicks);
    }

    [Fact]
    public void Sorting_lifts_an_element_over_what_was_added_later()
    {
        var bar = Show(new Row { Place = Place.Top(150), IsInteractable = true });
        bar.Add(new Button("Coins", () => _clicks++) { Sorting = 10 });
        Show(new UIVeil());

        _host.Click("Coins");
        Assert.Equal(1, _clicks);

        bar.IsInteractable = false;
        _host.Click("Coins");
        Assert.Equal(1, _clicks);
    }

    T Show<T>(T element)
        where T : Element
    {
        _host.Canvas.Add(element);
        _host.Step();
        return element;
    }
}

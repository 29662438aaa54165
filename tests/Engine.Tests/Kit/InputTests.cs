using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public sealed class InputTests : IDisposable
{
    static readonly Vector2 Middle = CanvasDesign.Portrait.Size / 2;

    readonly HeadlessHost _host = new();
    readonly List<string> _seen = [];

    Input Input => _host.Loop.Input;

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(Key.Tab, KeyModifiers.Shift, Key.BackTab)]
    [InlineData(Key.V, KeyModifiers.Control, Key.Paste)]
    [InlineData(Key.V, KeyModifiers.Alt, Key.V)]
    // Windows reports AltGr as Control and Alt, and it types characters.
    [InlineData(Key.C, KeyModifiers.Control | KeyModifiers.Alt, Key.C)]
    public void The_interface_gets_commands_and_shortcuts_get_the_key(Key key, KeyModifiers modifiers, Key command)
    {
        Input.KeyDown += e => _seen.Add($"{e.Modifiers} {e.Key}");
        Input.Pressed += pressed => _seen.Add($"{pressed}");

        _host.Press(key, modifiers);

        Assert.Equal([$"{modifiers} {key}", $"{command}"], _seen);
    }

    [Fact]
    public void Blocked_input_still_delivers_releases_and_global_keys()
    {
        Input.KeyDown += e => _seen.Add($"down {e.Key}");
        Input.KeyUp += e => _seen.Add($"up {e.Key}");
        _host.Hold(Key.Shift);
        Assert.True(Input.IsDown(Key.Shift));

        Input.GlobalKeyDown += e => _seen.Add($"global {e.Key}");
        using var block = Input.Block();
        _host.Release(Key.Shift);
        _host.Hold(Key.F1);

        Assert.Equal(["down Shift", "up Shift", "global F1"], _seen);
        Assert.False(Input.IsDown(Key.Shift));
    }

    [Fact]
    public void Holding_escape_goes_back_once()
    {
        using var listener = Input.OnBack(() => _seen.Add("back"));
        Input.Post(new KeyEvent(Key.Escape));
        Input.Post(new KeyEvent(Key.Escape, IsRepeat: true));
        _host.Step();

        Assert.Equal(["back"], _seen);
    }

    [Fact]
    public void The_right_button_neither_clicks_a_button_nor_disturbs_a_left_press()
    {
        _host.Canvas.Add(new Button(default, () => _seen.Add("click")) { Place = Place.Center(300, 126) });
        _host.Step();
        _host.Click(Middle, MouseButton.Right);
        Input.Post(new PointerEvent(PointerKind.Down, Middle));
        _host.Click(Middle, MouseButton.Right);
        Assert.Empty(_seen);

        Input.Post(new PointerEvent(PointerKind.Up, Middle));
        _host.Step();
        Assert.Equal(["click"], _seen);
    }

    [Fact]
    public void An_element_that_accepts_a_button_is_dragged_with_it()
    {
        _host.Canvas.Add(new AnyButton(_seen));
        _host.Step();

        _host.Drag(Middle, Middle + new Vector2(100), 1, MouseButton.Middle, KeyModifiers.Shift);

        Assert.Equal(["Down Middle Shift", "Move Middle Shift", "Up Middle Shift"], _seen);
    }

    [Fact]
    public void A_slider_follows_a_drag_but_not_a_hovering_pointer()
    {
        var slider = new Slider { Place = Place.Center(472, 72) };
        _host.Canvas.Add(slider);
        _host.Step();

        _host.Drag(Middle, Middle + new Vector2(100, 0));
        Input.Post(new PointerEvent(PointerKind.Move, Middle));
        _host.Step();

        Assert.Equal(0.75f, slider.Value, 0.001f);
    }

    sealed class AnyButton(List<string> seen) : Element
    {
        public override bool BlocksPointer => true;

        public override bool AcceptsButton(MouseButton button) => true;

        public override void OnPointer(in PointerEvent e, bool inside) =>
            seen.Add($"{e.Kind} {e.Button} {e.Modifiers}");
    }
}

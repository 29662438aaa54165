/*
 * Checks how pointer and keyboard input reach the viewport: picking under a tilted camera, camera
 * movement and its limits, placing and moving containers, hints, and the shortcuts held back by
 * menus and fields. The constructor picks the 2x2 container brush, so a plain click places a
 * container. Camera movement, zoom and hints take several frames, which is why tests step the host
 * before they read a result.
 */
namespace Editor.Tests;

public sealed class ViewportTests : IDisposable
{
    readonly Designer _designer = new();

    public ViewportTests()
    {
        _designer.Host.Press(Key.D5);
        _designer.Host.Click("2x2");
    }

    Camera Camera => _designer.Get<EditorViewManager>().Camera;

    public void Dispose() => _designer.Dispose();

    [Fact]
    public void A_tilted_camera_picks_where_an_upper_layer_is_drawn()
    {
        _designer.Host.Press(Key.A);
        _designer.Click(new(2, 1));
        var container = Assert.Single(_designer.Level.CellBlocks);
        Assert.Equal(new(2, 1, -7), container.Position);
        var views = _designer.Get<EditorViewManager>();
        // The point comes from where the slot is actually drawn, so picking must allow for the
        // tilt. The plain level position asserted last must hit nothing.
        var drawn = views.Display.ToViewPoint(
            views.FindView<ContainerView>(container.ID)!.Slots[0].Object.WorldPosition()
        );
        Assert.Same(_designer.Level.CellSlots[0], views.RecordAt(drawn));
        Assert.Null(views.RecordAt(_designer.PointOf(new(2, 0.8f))));
    }

    [Fact]
    public void With_Shift_the_pointer_moves_the_camera_and_places_nothing()
    {
        _designer.Host.Drag(new(700, 400), new(700, 401), frames: 2, modifiers: KeyModifiers.Shift);
        _designer.Host.Drag(new(700, 400), new(1100, 400), frames: 5, modifiers: KeyModifiers.Shift);
        // Dragging right moves the camera left, hence the negative x. It must drift further the
        // same way after the release.
        var released = Camera.Object.Position.X;
        _designer.Host.Step(120);
        Assert.True(Camera.Object.Position.X < released && released < 0);
        Assert.Empty(_designer.Level.CellBlocks);

        var pointer = new Vector2(300, 600);
        // Zooming must keep the world point under the pointer in place, here to within 0.01 once
        // the zoom has settled.
        var under = Camera.ScreenToWorldPoint(pointer);
        _designer.Host.Wheel(pointer, -1, KeyModifiers.Shift);
        _designer.Host.Step(60);
        Assert.True(Vector3.Distance(under, Camera.ScreenToWorldPoint(pointer)) < 0.01f);
    }

    [Fact]
    public void A_scripted_move_ends_inside_the_limits_and_yields_to_the_next_one()
    {
        var controller = _designer.Get<CameraController>();
        // Not awaited, so that the second move interrupts it. The interrupted task must end
        // successfully rather than as cancelled or failed.
        var first = controller.ScrollToAsync(new(-30, 0), 1, 0);
        _designer.Host.Step(10);
        _designer.Host.Until(controller.PlayAnimationAsync(new() { WorldPosition = new(1000, 0), Zoom = 100 }));
        Assert.True(first.IsCompletedSuccessfully);
        Assert.Equal(27, Camera.HalfHeight, 0.001f);
        // Zoom 100 is cut to a half height of 27, and x stops where the right edge of the view
        // reaches 80 - 2 = 78. With an aspect of 2, that would put the camera at 78 - 54 = 24.
        Assert.Equal(80 - 2 - 27 * Camera.Aspect, Camera.Object.Position.X, 0.001f);
    }

    [Fact]
    public void A_release_without_a_press_repeats_nothing()
    {
        _designer.Click(new(0, 0));
        _designer.Drag(new(0.2f, 0.2f), new(2.2f, 0.2f));
        // Called directly, with no press before it. Repeating the last drag, which moved the
        // container by 2, would put it at x = 4.
        _designer.Get<PaintManager>().OnMouseUp(default);
        Assert.Equal(new(2, 0, -7), _designer.Level.CellBlocks[0].Position);
    }

    [Fact]
    public void A_hint_is_as_wide_as_its_own_text()
    {
        // Texts of different length must give labels of equal height, so the longer one may not
        // wrap onto more lines.
        Assert.Equal(HeightOf("Next level"), HeightOf("Reload the catalogue"));

        float HeightOf(string hint)
        {
            var button = _designer.Host.Find<ToolButton>(button => button.Hint == hint);
            var at = Vector2.Transform(button.Size / 2, button.ToView);
            _designer.Host.Loop.Input.Post(new PointerEvent(PointerKind.Move, at));
            _designer.Host.Step(60);
            return _designer.Host.Find<Label>(label => label.Key == hint).Size.Y;
        }
    }

    [Fact]
    public void A_menu_shown_twice_and_a_focused_field_hold_the_shortcuts_only_while_they_last()
    {
        var windows = _designer.Get<UISolutionContext>();
        var menu = new ContextMenuWindow(_designer.Get<ToolRoot>());
        menu.Show(new Vector2(-10, 5000));
        // Shown twice but hidden once, and that one Hide must release the blocker. The position
        // lies off screen and is brought back to (0, 810).
        menu.Show(new Vector2(-10, 5000));
        Assert.Equal(new(0, 810), menu.LastPosition);
        _designer.Host.Press(Key.D5);
        menu.Hide();
        Assert.False(windows.HasBlocker);

        var window = new WidgetWindow(_designer.Get<ToolRoot>());
        var typed = new List<int>();
        window.Body.AddNumber("Count", 3, typed.Add).Range = (0, 10);
        window.Show();
        foreach (var text in (string[])["x", "99", "5"])
            _designer.Type("Count", text);
        _designer.Host.Press(Key.D5);
        // "x" is no number and reports nothing, 99 is cut to the upper limit of 10, and 5 passes
        // as it is.
        Assert.Equal([10, 5], typed);
        window.Hide();
        Assert.False(windows.HasBlocker);
        // Covers both presses of D5 above, one with the menu open and one with the number window
        // open; neither may change the brush mode.
        Assert.Equal(BrushEditMode.Container, _designer.Get<PaintManager>().BrushEditMode);
    }
}

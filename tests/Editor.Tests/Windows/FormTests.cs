namespace Editor.Tests.Windows;

public class FormTests
{
    [Fact]
    public void A_form_stages_edits_and_applies_and_reverts_them_in_nested_records_too()
    {
        using var designer = new Designer();
        var box = new BlockBoxData
        {
            OwnerID = 5,
            Block = new() { Color = 2 },
        };
        var form = FieldContainer.Create(box);
        var window = new WidgetWindow(designer.Get<ToolRoot>());
        window.Body.Add(form.Root);
        window.Show();
        designer.Type("Color", "7");
        designer.Choose("Shape", "Cylinder");
        designer.Host.Click("Hidden");
        Assert.True(form.TryGetValue("Color", out int color));
        Assert.Equal(2, color);
        Assert.False(form.TryGetValue("OwnerID", out int _));

        form.Apply();
        Assert.Equal((7, BlockShape.Cylinder, true), (box.Block.Color, box.Block.Shape, box.Hidden));
        box.Block.Color = 9;
        form.Revert();
        Assert.Equal((2, BlockShape.Box, false), (box.Block.Color, box.Block.Shape, box.Hidden));

        form.Remove(form.Root.Elements.OfType<Column>().Single());
        form.Apply();
        Assert.Equal((2, true), (box.Block.Color, box.Hidden));
    }

    [Fact]
    public void A_dropdown_keeps_the_keyboard_focus_after_a_choice()
    {
        using var designer = new Designer();
        var host = designer.Host;
        var window = new WidgetWindow(designer.Get<ToolRoot>());
        var shape = window.Body.AddEnum("Shape", BlockShape.Box);
        window.Show();
        host.Step();
        host.Canvas.Focus(shape);
        foreach (var key in new[] { Key.Enter, Key.Tab, Key.Tab, Key.Enter })
            host.Press(key);
        Assert.Equal(shape.Choices[1], shape.Value);
        Assert.Same(shape, host.Canvas.Focused);
    }
}

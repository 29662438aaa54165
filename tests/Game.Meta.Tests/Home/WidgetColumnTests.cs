using Engine.Graphics;
using Engine.Testing;
using Game.Meta.Home;
using Game.Tutorials.UI;
using Game.Widgets;
using Xunit;

namespace Game.Meta.Tests.Home;

public class WidgetColumnTests
{
    [Theory, InlineData(4, 4), InlineData(5, 3), InlineData(13, 3), InlineData(13, 3, 11)]
    public void Every_widget_can_be_reached_and_only_a_few_show_at_once(int count, int shown, int merged = 0)
    {
        using var host = new HeadlessHost();
        var column = new WidgetColumn { PageSize = 3, Place = Place.Center(WidgetFace.Width) };
        var opened = new HashSet<int>();
        var widgets = Enumerable
            .Range(0, count)
            .Select(i => new Pressable
            {
                FixedSize = new(WidgetFace.Width, WidgetFace.Height),
                Clicked = () => opened.Add(i),
            })
            .ToList();
        column.Add(widgets[..(count - merged)]);
        if (merged > 0)
            column.Add(new UIModuleRoot("offers", column.Merged = new() { widgets[(count - merged)..] }));
        host.Canvas.Add(column);

        for (var page = 0; page * shown < count; page++)
        {
            host.Step(30);
            var visible = widgets.FindAll(widget => widget.Alpha > 0);
            Assert.Equal(shown, visible.Count);
            visible.ForEach(host.Click);
            host.FindAll<Button>().ForEach(host.Click);
        }

        Assert.Equal(count, opened.Count);
        host.Step(30);
        Assert.DoesNotContain(widgets[..shown], widget => widget.Alpha == 0);
    }

    [Fact]
    public void A_widget_that_a_tutorial_points_at_comes_forward()
    {
        using var host = new HeadlessHost();
        var column = new WidgetColumn { PageSize = 3, Place = Place.Center(WidgetFace.Width) };
        var widgets = Enumerable
            .Range(0, 9)
            .Select(_ => new Pressable { FixedSize = new(WidgetFace.Width, WidgetFace.Height) })
            .ToList();
        widgets.ForEach(column.Add);
        var target = widgets[7].Object.Add(new TutorialVeilDisplayElement("target"));
        host.Canvas.Add(column);
        host.Step(5);
        Assert.Equal(0, widgets[7].Alpha);

        target.SetVisible(true, 0);
        host.Step(5);
        Assert.Equal(1, widgets[7].Alpha);
    }
}

using Game.Home;
using Game.Meta.Building;
using Game.Widgets;
using Xunit;

namespace Game.Meta.Tests.Home;

public sealed class WidgetRailTests
{
    [Fact]
    public void Crowded_widgets_leave_the_building_free()
    {
        using var player = Player.AtHome();
        var host = player.Host;
        host.Get<IWidgetDisplayManager>().Register(new TestWidgets(HomeRoots.Left, 9));
        host.Get<IWidgetDisplayManager>().Register(new TestWidgets(HomeRoots.Right, 2));
        host.Until(() => host.FindAll<TestWidget>().Count == 11);
        host.Step(60);

        var faces = host.FindAll<WidgetFace>()
            .FindAll(face => host.Canvas.PickAt((face.ViewBox.Min + face.ViewBox.Max) / 2) == face);
        Assert.InRange(faces.Count, 5, 10);
        var building = host.Find<BuildingScreen>();
        var belt = building.ToLocal(new(-5, 0, 5)).Y;
        Assert.All(faces, face => Assert.True(face.ViewBox.Min.Y > belt));
        // Blocks fall from the sky into the loader.
        var fall = building.ToLocal(player.Get<MetaViewManager>().Loader!.Object.WorldPosition()).X;
        Assert.DoesNotContain(faces, face => face.ViewBox.Min.X < fall + 30 && face.ViewBox.Max.X > fall - 30);
    }

    [Theory, InlineData(HomeRoots.Left), InlineData(HomeRoots.Events), InlineData("offers")]
    public void Equal_widgets_have_the_same_order_whichever_arrives_first(string root)
    {
        using var player = Player.AtHome();
        var host = player.Host;
        Provider[] providers = [new(root, "a"), new(root, "b"), new(root, "c")];
        foreach (var arrival in new[] { providers, [.. providers.Reverse()] })
        {
            foreach (var provider in arrival)
                host.Get<IWidgetDisplayManager>().Register(provider);
            var slots = new List<UIModuleRoot>();
            host.Canvas.Object.Collect(slots, inactive: true);
            var widgets = slots.Single(slot => slot.ID == root).Injections.Select(widget => widget.InstanceID);
            Assert.Equal(["a", "b", "c"], widgets.Where(id => id.Length == 1));
            foreach (var provider in arrival)
                host.Get<IWidgetDisplayManager>().Unregister(provider);
        }
    }

    sealed record Provider(string Root, string ID) : IWidgetProvider
    {
        public IEnumerable<UIModuleInjection> GetWidgets() => [new(nameof(TestWidget), Root, ID, order: 900)];
    }
}

using Engine.Testing;
using Xunit;
using Timer = Core.UI.Timer;

namespace Core.Tests.UI;

public sealed class ScreenPartTests : IDisposable
{
    readonly HeadlessHost _host = new(project =>
    {
        CommonInstaller.Install(project);
        RequirementInstaller.Install(project);
        project.Bind<AnchorManager>().Eager();
        project.Bind<SafeAreaContext>().Eager();
    });

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_countdown_completes_once_each_time_it_reaches_zero()
    {
        var (left, ends) = (2L, 0);
        var timer = Show(new Timer { OverText = "over" })
            .OnComplete(() => ends++)
            .Countdown(() => left, seconds => $"{seconds} s");
        Assert.Equal("2 s", timer.Words);
        left = -5;
        _host.Step(3);
        Assert.Equal(("over", 1), (timer.Words, ends));
        left = 9;
        _host.Step();
        left = 0;
        _host.Step(3);
        Assert.Equal(2, ends);
    }

    [Fact]
    public void Anchors_with_the_same_id_are_numbered()
    {
        Element[] places = [Place("default"), Place("gift"), Place("gift"), Place("gift")];
        Assert.Same(places[3].Object, AnchorManager.GetAnchor("gift"));
        Assert.Same(places[0].Object, AnchorManager.GetAnchor("moon"));

        Assert.Same(places[1].Object, AnchorManager.GetAnchor("gift", 1));
        Assert.Same(places[2].Object, AnchorManager.GetAnchor("gift", 2));

        places[2].Object.IsActiveSelf = false;
        Assert.Equal("gift_4", AnchorManager.VerifyId("gift")); // Two anchors are left, but gift_3 is taken.
        foreach (var place in places[2..])
            place.Object.Destroy();
        Assert.Same(places[1].Object, AnchorManager.GetAnchor("gift"));

        Element Place(string name)
        {
            var place = new Element();
            place.Object.Add(new Anchor(name));
            return Show(place);
        }
    }

    [Fact]
    public void State_views_apply_the_named_state()
    {
        var (text, isLocked) = ("", false);
        var look = new StateViewContainer
        {
            new StateView<string>(value => text = value)
            {
                ["Locked"] = "closed",
                ["Locked"] = "ignored",
                Default = "open",
            },
            new StateView<bool>(value => isLocked = value) { ["Locked"] = true },
        };
        look.State = "Locked";
        Assert.Equal(("closed", true), (text, isLocked));
        look.State = "Unheard of";
        Assert.Equal(("open", true), (text, isLocked));
    }

    [Fact]
    public void The_interface_keeps_out_of_covered_bands()
    {
        var inside = new Element();

        SafeAreaContext.RegisterUnsafeArea("advert", AnchorPosition.BottomCenter, 150);
        SafeAreaContext.RegisterUnsafeArea("advert", AnchorPosition.BottomCenter, 999);
        Show(new SafeArea { inside });
        _host.Step();
        Assert.Equal((150, 1770), (inside.ViewBox.Min.Y, inside.Size.Y));
        SafeAreaContext.UnregisterUnsafeArea("advert");
        _host.Step();
        Assert.Equal(1920, inside.Size.Y);
    }

    [Fact]
    public void Layouts_adapt_to_the_number_of_elements()
    {
        Element first = new Row(),
            second = new Row(),
            nothing = new();
        var rows = Show(new DynamicLayout(first, second) { GroupSizeLimit = 2, ReplaceLayout = Show(nothing) });
        Assert.Equal(
            [first, first, second, second, first],
            Enumerable.Range(0, 5).Select(_ => rows.AddChild().Object.Parent!.Get<Element>())
        );
        Assert.False(nothing.IsActive);
        rows.Destroy();
        Assert.Equal((false, true, 0), (rows.IsActive, nothing.IsActive, first.Object.Children.Count));

        var grid = new Grid();
        var cells = grid.Object.Add(
            new GridLayoutModificationController(grid => grid.Columns = 4)
            {
                { count => count < 3, grid => grid.Columns = 2 },
            }
        );
        Assert.Equal(
            [2, 4],
            new[] { 2, 3 }.Select(count =>
            {
                cells.Apply(count);
                return grid.Columns;
            })
        );
    }

    T Show<T>(T element)
        where T : Element
    {
        _host.Canvas.Add(element);
        _host.Services.InjectTree(element.Object);
        return element;
    }
}

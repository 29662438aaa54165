using System.Numerics;
using Engine.Graphics;
using Xunit;

namespace Core.Tests.UI;

public sealed class TooltipTests : IDisposable
{
    readonly UIFixture _interface = new(RequirementInstaller.Install);
    readonly SquareButton _left,
        _right;

    public TooltipTests()
    {
        _interface.Host.Canvas.Add(_left = new(Sign.Help) { Place = Place.At(0, 0.5f, 100, 100) });
        _interface.Host.Canvas.Add(_right = new(Sign.Help) { Place = Place.At(1, 0.5f, 100, 100) });
        _interface.Host.Step();
    }

    TooltipController Tooltips => _interface.Host.Get<TooltipController>();
    List<Bubble> Seen => _interface.Host.FindAll<Bubble>();

    public void Dispose() => _interface.Dispose();

    [Fact]
    public void Repeating_a_tooltip_closes_it_and_a_different_one_replaces_it()
    {
        var closed = 0;
        var first = Show(_left);
        first.CloseCallback = () => closed++;
        Tooltips.Show(Hint(_left));
        _interface.Host.Step(60);
        Assert.Equal((0, 1), (Seen.Count, closed));

        Show(_left);
        Show(_right);
        _interface.Host.Step(30);
        Assert.Single(Seen);
    }

    [Fact]
    public void A_double_click_leaves_its_tooltip_open()
    {
        Tooltips.Show(Hint(_left));
        _interface.Host.Step(8);
        Tooltips.Show(Hint(_left));
        _interface.Host.Step(60);
        Assert.Single(Seen);
    }

    [Fact]
    public void A_tooltip_without_room_above_its_target_stands_below_it()
    {
        _left.Place = Place.At(0.5f, 1, 100, 100);
        _interface.Host.Step();
        Tooltips.Show(TooltipModel.CreateTextTooltip(_left.Object, "a", TooltipPosition.Above));
        _interface.Host.Step(30);
        Assert.True(Seen[0].ViewBox.Max.Y <= _left.ViewBox.Min.Y);
    }

    [Theory]
    [InlineData("nothing", true)]
    [InlineData("time", false)]
    [InlineData("press beside", false)]
    [InlineData("press on it", true)]
    [InlineData("press on its target", true)]
    [InlineData("owner", false)]
    [InlineData("window", false)]
    [InlineData("target gone", false)]
    public void A_tooltip_closes_by_itself(string reason, bool stays)
    {
        var model = Show(_left);
        var clicks = 0;
        model.ClickCallback = () => clicks++;
        switch (reason)
        {
            case "time":
                _interface.Host.Step(200);
                break;
            case "press beside":
                _interface.Host.Click(new Vector2(540, 100));
                break;
            case "press on it":
                _interface.Host.Click(Seen[0]);
                break;
            case "press on its target":
                _interface.Host.Click(_left);
                break;
            case "owner":
                model.Parameters.TimeoutCompletionSource.TrySet();
                break;
            case "window":
                _interface.Windows.Show(new AlertWindowModel("a", "b"));
                break;
            case "target gone":
                _left.Object.Destroy();
                break;
        }
        _interface.Host.Step(40);
        Assert.Equal((stays ? 1 : 0, reason == "press on it" ? 1 : 0), (Seen.Count, clicks));
    }

    [Theory]
    [InlineData(TooltipPosition.Auto, 1)]
    [InlineData(TooltipPosition.Above, 0)]
    [InlineData(TooltipPosition.Left, 0)] // Without room it is pushed back onto the screen.
    public void A_tooltip_stays_next_to_its_target_and_on_the_screen(TooltipPosition position, int isRightOfTarget)
    {
        Show(_left, position);
        var (min, max) = Seen[0].ViewBox;
        Assert.Equal(isRightOfTarget == 1, min.X >= 100);
        Assert.True(min.X >= 0 && max.X <= CanvasDesign.Portrait.Size.X);
        Assert.Equal(position == TooltipPosition.Above, min.Y >= _left.ViewBox.Max.Y);
    }

    [Fact]
    public void A_long_text_beside_a_target_wraps_before_it()
    {
        var target = new Element { Place = Place.Center(100, 100) };
        _interface.Host.Canvas.Add(target);
        _interface.Host.Step();
        var parameters = new TooltipParameters(target, TooltipPosition.Left);
        Tooltips.Show(
            TooltipModel.CreateTextTooltip(parameters, "Many more words than have room in a single line there")
        );
        _interface.Host.Until(() => Seen.Count == 1 && Seen[0].Size.X > 0);
        Assert.True(Seen[0].ViewBox.Max.X < target.ViewBox.Min.X);
    }

    [Theory]
    [InlineData(700, true)]
    [InlineData(150, false)] // Too narrow, so the screen is the boundary.
    public void A_tooltip_stays_within_its_boundary_if_it_fits(float width, bool isInside)
    {
        var boundary = new Element { Place = Place.At(1, 0.5f, width, 900) };
        _interface.Host.Canvas.Add(boundary);
        _interface.Host.Step();
        Show(new TooltipParameters(_left) { BoundaryRect = boundary });
        var (min, max) = Seen[0].ViewBox;
        Assert.Equal(isInside, min.X >= boundary.ViewBox.Min.X);
        Assert.True(max.X - min.X > 200);
    }

    TooltipModel Show(Element target, TooltipPosition position = TooltipPosition.AutoVertical) =>
        Show(new TooltipParameters(target, position));

    TooltipModel Show(TooltipParameters parameters)
    {
        var model = Tooltips.Show(Hint(parameters));
        _interface.Host.Until(() => model.ShowCompletion.IsDone);
        return model;
    }

    static TooltipModel Hint(TooltipParameters parameters) =>
        TooltipModel.CreateTextTooltip(parameters, "A few words that explain it");
}

using Game.Home;
using Game.Widgets;
using Xunit;

namespace Game.Meta.Tests.Home;

public sealed class WidgetRailTests
{
    [Fact]
    public void Crowded_widgets_shrink_only_until_they_fit()
    {
        using var player = Player.AtHome();
        player.Host.Get<IWidgetDisplayManager>().Register(new TestWidgets(HomeRoots.Left, 7));
        player.Host.Get<IWidgetDisplayManager>().Register(new TestWidgets(HomeRoots.PlayLeft, 2));
        player.Host.Until(() => player.Host.FindAll<TestWidget>().Count == 9);
        player.Host.Step(60);

        var column = player
            .Host.FindAll<WidgetFace>()
            .Select(face => face.GetBounds())
            .Where(face => face.Max.X < player.Host.Canvas.Size.X / 2)
            .OrderBy(face => face.Min.Y)
            .ToList();
        var gaps = column.Zip(column.Skip(1), (lower, upper) => upper.Min.Y - lower.Max.Y);
        Assert.All(gaps, gap => Assert.InRange(gap, 0, 15));
    }
}

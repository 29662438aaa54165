using Engine.Graphics;
using Xunit;

namespace Game.Services.Tests.Marketing;

public sealed class MarketingTests : IDisposable
{
    readonly Player _player = new();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void The_interface_and_the_background_go_and_return_through_the_admin_panel()
    {
        var host = _player.Host;
        host.Step(120);
        var corner = host.Pixels()[0];
        host.Control("Marketing", "Hide UI and Black Back").Execute(null);
        host.Step();
        Assert.All(host.Pixels().Take(270 * 40), pixel => Assert.Equal(0, pixel.R + pixel.G + pixel.B));

        host.Press(Key.F1);
        host.Step(30);
        Assert.True(host.Pixels().Take(270 * 40).Distinct().Count() > 5, "The admin panel is hidden too");
        host.Press(Key.F1);
        host.Control("Marketing", "Normal").Execute(null);
        host.Control("Marketing", "Show UI").Execute(null);
        host.Step(30);
        Assert.Equal(corner, host.Pixels()[0]);
    }

    [Theory]
    [InlineData("0.01", 1, 0.05f)]
    [InlineData("word", 1, 0.35f)]
    [InlineData("-2", 0, 1.8f)]
    public void The_slider_zooms_smoothly_within_its_range(string zoomIn, float position, float factor)
    {
        var host = _player.Host;
        var camera = host.Find<LevelView>().Camera;
        var size = camera.HalfHeight;
        host.Control("Marketing", "Toggle Zoom Slider").Execute(null);
        host.Control("Marketing", "Max Zoom In").Execute(zoomIn);
        host.Step();
        host.Find<Slider>().Value = position;
        host.Step(2);
        Assert.InRange((camera.HalfHeight / size - 1) / (factor - 1), 0.01, 0.5);
        host.Step(60);
        Assert.Equal(size * factor, camera.HalfHeight, 0.01f);

        host.Control("Marketing", "Toggle Zoom Slider").Execute(null);
        Assert.Equal(size, camera.HalfHeight);
    }
}

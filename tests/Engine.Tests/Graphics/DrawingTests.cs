using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

public class DrawingTests
{
    static readonly Sprite Shared = BackdropArt.Plain;

    /// <summary>Static sprites outlive hosts, so each host must bake them again.</summary>
    [Fact]
    public void A_sprite_can_be_drawn_by_successive_hosts()
    {
        for (var i = 0; i < 3; i++)
        {
            using var host = new HeadlessHost();
            host.Canvas.Add(new Picture(Shared, 1080) { Tint = new(200, 0, 0), Place = Place.Center(1080, 1080) });
            host.Step();

            foreach (var width in new[] { 135, 270, 540 })
                Assert.Equal(
                    new Color(200, 0, 0),
                    host.Pixels(width, width * 16 / 9)[width * (width * 8 / 9) + width / 2]
                );
        }
    }

    [Fact]
    public void An_element_that_throws_does_not_stop_others_from_drawing()
    {
        using var host = new HeadlessHost();
        host.Canvas.Add(new Broken());
        host.Canvas.Add(new Picture(Shared, 1080) { Tint = new(200, 0, 0), Place = Place.Center(1080, 1080) });
        host.Step();
        host.Expect("'Broken' cannot be drawn");

        for (var i = 0; i < 2; i++)
            host.Pixels(135, 240);
        Assert.Equal(new Color(200, 0, 0), host.Pixels(135, 240)[135 * 120 + 67]);
    }

    sealed class Broken : Element, IDrawn
    {
        public void Draw(Painter painter)
        {
            painter.Clip(Vector2.Zero, Vector2.One);
            throw new InvalidOperationException("no");
        }
    }

    [Fact]
    public void Elements_are_drawn_at_their_layout_position()
    {
        using var host = new HeadlessHost();
        var box = new Picture(Shared, 108) { Place = Place.At(1, 0, 108, 108), Tint = new(0, 200, 0) };
        host.Canvas.Add(box);
        host.Step();
        Assert.Equal((243, 453, 27, 27), Green());

        box.Object.Scale = new(2, 0.5f, 1); // Scales about its pivot, the bottom right corner.
        Assert.Equal((216, 467, 54, 13), Green());

        (box.Object.Scale, box.Place) = (Vector3.One, Place.Center(216, 108));
        box.Object.Angle = 90;
        host.Step();
        Assert.Equal((122, 227, 27, 27), Green());

        (int X, int Y, int Width, int Height) Green()
        {
            var pixels = host.Pixels();
            var green = Enumerable.Range(0, pixels.Length).Where(i => pixels[i].G > 100 && pixels[i].R < 50).ToList();
            var (left, top) = (green.Min(i => i % 270), green.Min(i => i / 270));
            return (left, top, green.Max(i => i % 270) - left + 1, green.Max(i => i / 270) - top + 1);
        }
    }

    /// <summary>Fitting the design into a window can leave fractions of a pixel at the edges.</summary>
    [
        Theory,
        InlineData(621, 1105),
        InlineData(540, 961),
        InlineData(1081, 1920),
        InlineData(1281, 800),
        InlineData(333, 800)
    ]
    public void No_edge_of_a_window_stays_empty(int width, int height)
    {
        using var host = new HeadlessHost();
        host.Canvas.Add(new Backdrop());
        host.Canvas.Add(new Picture(Shared, 50) { Place = Place.Center() });
        host.Step();
        Assert.DoesNotContain(host.Pixels(width, height), pixel => pixel.B < 100);
    }

    [Theory]
    [InlineData(1360, 850)]
    [InlineData(1281, 800)]
    public void A_veil_has_no_seam_beside_the_view(int width, int height)
    {
        using var host = new HeadlessHost();
        host.Canvas.Add(new Backdrop());
        host.Canvas.Add(new UIVeil { Color = new(0, 0, 0) });
        host.Step();
        Assert.DoesNotContain(host.Pixels(width, height), pixel => pixel.B > 0);
    }

    /// <summary>Large pictures are painted in bands, by several threads.</summary>
    [Fact]
    public void A_large_picture_is_whole()
    {
        using var host = new HeadlessHost();
        var rows = new Recipe("rows", new(1080, 1080), 0, 0, (canvas, _) =>
        {
            for (var row = 0; row < 108; row++)
            {
                using var paint = new SKPaint { Color = new((byte)(2 * row), 200, 0) };
                canvas.DrawRect(0, 10 * row, 1080, 10, paint);
            }
        });
        host.Canvas.Add(new Picture(new Sprite(rows), 1080) { Place = Place.Center(1080, 1080) });
        host.Step();

        var pixels = host.Pixels(1080, 1920);
        for (var row = 0; row < 108; row++)
            Assert.Equal(new Color((byte)(2 * row), 200, 0), pixels[1080 * (420 + 10 * row + 5) + 540]);
    }

    [Theory]
    [InlineData("Wëll done, Żółć! 1,250 ×3")]
    [InlineData("Отлично, ещё раз")]
    [InlineData("Tiếng Việt ơi, thưởng đặc biệt")]
    [InlineData("おめでとう、完了")]
    [InlineData("계속하기 축하해요")]
    [InlineData("继续游戏，设置完毕。")]
    [InlineData("مرحبا بالعالم، ١٢ نقطة")]
    public void Every_language_has_glyphs(string words)
    {
        using var host = new HeadlessHost();
        Assert.Equal(words, Fonts.Drawable(words));
    }
}

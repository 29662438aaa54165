/*
 * Covers a curve that bends text around a circle, and a veil that takes clicks everywhere but in
 * its hole.
 */
using Engine.Testing;

namespace Engine.Tests.Kit;

public sealed class KitTests
{
    [Fact]
    public void A_circle_keeps_its_pivot_and_does_not_tear_joined_letters()
    {
        var circle = new RichTextCircleCurve { Radius = 1, Center = new(0, 50) };
        // The initializer sets Radius to 1 and then Center, which wins: the radius becomes the
        // distance from the origin to (0, 50).
        Assert.Equal((0, 50), (circle.Angle, circle.Radius));
        Assert.Equal(0, Vector2.Distance(new(0, 7), circle.Move(new(0, 7), default)), 0.001);

        // The seam at x = 20 lies midway between the two letters' points at 10 and 30, so joined
        // letters must both move it to one place.
        var seam = new Vector2(20, 5);
        Assert.Equal(0, Gap(isJoined: true), 0.001);
        Assert.True(Gap(isJoined: false) > 0.1f);

        float Gap(bool isJoined) =>
            Vector2.Distance(
                circle.Move(seam, new(new(10, 0), 0, isJoined)),
                circle.Move(seam, new(new(30, 0), 0, isJoined))
            );
    }

    [Fact]
    public void A_veil_blocks_clicks_except_through_its_hole()
    {
        using var host = new HeadlessHost();
        var (clicks, veil) = (0, new UIHole());
        host.Canvas.Add(new Button("Play", () => clicks++) { Place = Place.Center(300, 126) });
        host.Canvas.Add(veil);
        host.Step();
        Assert.Contains("UIHole", Assert.Throws<InvalidOperationException>(() => host.Click("Play")).Message);

        (veil.Center, veil.Radius) = (CanvasDesign.Portrait.Size / 2, 100);
        host.Click("Play");
        Assert.Equal(1, clicks);
    }
}

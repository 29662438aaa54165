using System.Numerics;
using Engine.Graphics;
using Xunit;

namespace Engine.Tests;

public class CanvasDesignTests
{
    static readonly Vector2 Size = new(1000, 2000);

    [Theory]
    [InlineData(1000, 2000, 1)]
    [InlineData(4000, 4000, 2)]
    [InlineData(4000, 2000, 2)]
    [InlineData(2000, 8000, 2.378f)]
    public void The_curve_blends_the_scales_of_width_and_height_by_the_aspect(float width, float height, float scale) =>
        Assert.Equal(scale, CanvasDesign.Matching(Size, Curve.Line(0, 1)).ScaleIn(new(width, height)), 0.001f);

    [Fact]
    public void A_shrinking_view_fills_the_window_and_is_no_larger_than_its_size() =>
        Assert.Equal(new(1000, 1000), CanvasDesign.Shrinking(Size).ViewSizeIn(new(500, 500)));
}

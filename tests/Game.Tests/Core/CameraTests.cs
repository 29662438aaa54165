using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Game.Core.UI;
using Xunit;

namespace Game.Tests.Core;

public sealed class CameraTests
{
    /// <summary>The level fills the free area along one axis and is centered along both.</summary>
    [Theory]
    [InlineData(6, 20)]
    [InlineData(10, 10)]
    [InlineData(20, 6)]
    public void The_whole_level_lies_in_the_middle_of_the_free_area(float width, float height)
    {
        using var host = new HeadlessHost();
        var camera = host.Loop.Scene.Root.AddChild().Add(new Camera());
        var center = new Vector2(3, -2);
        var half = new Vector2(width, height) / 2;
        var from = new Vector2(0.1f, 0.2f);
        var to = new Vector2(0.9f, 0.7f);
        GameplayCameraAdaptive.Fit(camera, center, 2 * half, from, to);

        var (low, high) = (camera.ToViewport(new(center - half, 0)), camera.ToViewport(new(center + half, 0)));
        var (before, after) = (low - from, to - high);
        Assert.Equal(before.X, after.X, 1e-4f);
        Assert.Equal(before.Y, after.Y, 1e-4f);
        Assert.Equal(0, Math.Min(before.X, before.Y), 1e-4f);
    }
}

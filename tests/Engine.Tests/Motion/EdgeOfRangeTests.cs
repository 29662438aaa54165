using System.Numerics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests.Motion;

public class EdgeOfRangeTests
{
    [Fact]
    public void Every_easing_is_constant_outside_its_range()
    {
        var easings = typeof(Ease).GetMethods().Where(method => method.IsStatic && method.ReturnType == typeof(float));

        Assert.All(easings, method =>
        {
            var ease = method.CreateDelegate<Func<float, float>>();
            Assert.Equal(0, ease(-1.3f), 0.001f);
            Assert.Equal(1, ease(2.3f), 0.001f);
        });
    }

    [Fact]
    public void A_spline_without_duration_ends_without_a_callback()
    {
        using var host = new HeadlessHost();

        Assert.False(host.Loop.SplineP([Vector3.Zero, Vector3.One], 0, _ => Assert.Fail()).MoveNext());
    }

    [Fact]
    public void A_scale_spline_never_overshoots_below_zero()
    {
        using var host = new HeadlessHost();
        var scales = new List<float>();
        var dip = new CatmullRomSpline([
            new(Vector3.One, 0),
            new(Vector3.Zero, 0.1f),
            new(Vector3.Zero, 0.9f),
            new(Vector3.One, 1),
        ]);

        host.Loop.Run(host.Loop.Spline(null, null, dip, (pose, _) => scales.Add(pose.Scale.X)), host.Loop.Scene.Root);
        host.Step(70);

        Assert.True(dip.Get(0.5f).X < 0);
        Assert.Equal((0, 1), (scales.Min(), scales[^1]));
    }
}

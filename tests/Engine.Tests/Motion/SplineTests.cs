using System.Numerics;
using Xunit;

namespace Engine.Tests;

public class SplineTests
{
    [Fact]
    public void Points_are_passed_at_an_even_pace_and_repeats_are_dropped()
    {
        var spline = new CatmullRomSpline(
            [Vector3.Zero, new(3, 4, 0), new(3, 4, 9), new(9, 12, 0)],
            duration: 3,
            start: 1
        );

        Assert.Equal([1, 2, 4, 0], Enumerable.Range(0, 4).Select(spline.GetTime));
        Assert.Equal((3, 3f), (spline.Keyframes, spline.Duration));
        Vector3 middle = new(3, 4, 0),
            end = new(9, 12, 0);
        foreach (var (time, point) in new[] { (0, Vector3.Zero), (1, Vector3.Zero), (2, middle), (4, end), (9, end) })
            Assert.Equal(0, Vector3.Distance(point, spline.Get(time)), 0.0001f);
    }

    [Fact]
    public void Z_can_be_interpolated_linearly()
    {
        Vector3[] points = [new(0, 0, 0), new(1, 2, 0), new(2, 0, 8), new(3, 2, 8)];

        Assert.Equal(4, new CatmullRomSpline(points, 3, linearZ: true).Get(1.5f).Z, 0.001f);
        Assert.Equal(2, new CatmullRomSpline(points, 3, linearZ: true).Get(1.25f).Z, 0.001f);
        Assert.NotEqual(2, new CatmullRomSpline(points, 3).Get(1.25f).Z, 0.1f);
    }

    [Fact]
    public void A_loop_wraps_and_a_single_keyframe_is_constant()
    {
        var spline = new CatmullRomSplineFloat();
        Assert.Equal(0, spline.Get(5));
        spline.ActivateRomSpline([new(0, 0), new(1, 1), new(0, 2)], loops: true);
        Assert.Equal(spline.Get(0.5f), spline.Get(2.5f), 0.0001f);
        Assert.Equal(spline.Get(1.5f), spline.Get(-0.5f), 0.0001f);

        spline.ActivateRomSpline([new(7, 3)], loops: true);
        Assert.Equal((7, 7, true), (spline.Get(0), spline.Get(10), spline.IsActive));
        spline.ActivateRomSpline([new(1, 2), new(5, 2)]);
        Assert.Equal(5, spline.Get(2));
    }

    [Fact]
    public void Rotations_take_the_shorter_way_whatever_their_sign()
    {
        var quarter = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2);
        var spline = new CatmullRomSplineQ([default, -quarter], duration: 1);

        Assert.Equal(45, new Pose(default, spline.Get(0.5f), Vector3.One).Angle, 0.01f);
        Assert.Equal(1, Math.Abs(Quaternion.Dot(quarter, spline.Get(1))), 0.0001f);
    }

    [Fact]
    public void Interpolation_begins_at_once_and_ends_exactly()
    {
        var loop = new Loop(new FixedClock(0.1));
        List<int> seen = [],
            jumped = [];
        loop.Run(loop.Interpolate(0, 10, 0.35f, seen.Add, Ease.Linear));
        loop.Run(loop.Interpolate(0, 10, 0, jumped.Add));
        for (var i = 0; i < 9; i++)
            loop.Step();

        Assert.Equal([0, 2, 5, 8, 10], seen);
        Assert.Equal([10], jumped);
    }

    [Fact]
    public void A_shake_starts_and_ends_at_zero()
    {
        var loop = new Loop(new FixedClock(0.01));
        var offsets = new List<Vector3>();
        loop.Run(loop.SimpleShake(new(2, 0), 1, vibrato: 10, offsets.Add, new Random(1)));
        for (var i = 0; i < 110; i++)
            loop.Step();

        Assert.Equal((Vector3.Zero, Vector3.Zero), (offsets[0], offsets[^1]));
        Assert.InRange(offsets.Max(o => Math.Abs(o.X)), 0.5f, 2);
        Assert.All(offsets, o => Assert.Equal(0, o.Y));
        Assert.Throws<ArgumentOutOfRangeException>(() =>
            loop.SimpleShake(Vector2.One, 0, 10, offsets.Add, new Random(1)).MoveNext()
        );
    }

    [Fact]
    public void The_steps_of_a_spline_can_be_used_on_their_own()
    {
        SplineKey<Vector3>[] keys =
        [
            new(Vector3.Zero, 0),
            new(new(1, 2, 0), 1),
            new(new(2, 0, 8), 2),
            new(new(3, 2, 8), 3),
        ];
        Vector3[] stacked = [Vector3.Zero, Vector3.UnitZ, Vector3.One];
        var turned = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 2);

        Assert.Equal(
            new CatmullRomSpline(keys).Get(1.3f),
            CatmullRomSpline.Get(keys[0], keys[1], keys[2], keys[3], 1.3f)
        );
        Assert.Equal(new(2, 2, 0), CatmullRomSpline.InterpolateXY(Vector3.Zero, Vector3.One, 3, from: 1, to: 2));
        Assert.Equal([Vector3.Zero, Vector3.One], CatmullRomSpline.PreprocessPoints(stacked, is2d: true));
        Assert.Equal(stacked, CatmullRomSpline.PreprocessPoints(stacked, is2d: false));
        Assert.Equal(
            MathF.Sin(0.25f),
            CatmullRomSplineQ.InterpolateS(Quaternion.Identity, turned, 1, from: 0, to: 4).Z,
            0.0001f
        );
    }
}

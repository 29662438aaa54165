using System.Numerics;
using Core.Animators;
using Engine.Testing;
using Xunit;

namespace Core.Tests.Animators;

public sealed class LerpAnimatorTests : IDisposable
{
    static readonly Curve Hill = new(new(0, 0), new(0.5f, 0.5f), new(1, 0));

    readonly HeadlessHost _host = new(CommonInstaller.Install);
    readonly SceneObject _source;

    public LerpAnimatorTests() => _source = _host.Loop.Scene.Root.AddChild("Source");

    public void Dispose() => _host.Dispose();

    /// <summary>At the midpoint, the path is offset by half its length.</summary>
    [Theory]
    [InlineData(10, 0, 5, 5)]
    [InlineData(-10, 0, -5, 5)]
    [InlineData(0, 10, -5, 5)]
    [InlineData(0, -10, -5, -5)]
    [InlineData(-10, -10, 0, -10)]
    [InlineData(10, 0, 0, 5, MotionMode.Absolute)]
    [InlineData(0, 0, 0, 0)]
    public void The_path_bends_upwards_in_both_directions(
        float x,
        float y,
        float middleX,
        float middleY,
        MotionMode mode = MotionMode.Relative
    )
    {
        var animator = new LerpAnimator
        {
            Animation = new() { PositionCurveY = Hill, MotionMode = mode },
        };
        animator.Play(new(_source, new AnimationTargetPoint(new Vector3(x, y, 0))));
        _host.Step(30);
        Assert.Equal(new(middleX, middleY, 0), Vector3.Round(_source.Position));
    }

    [Fact]
    public void Start_and_end_may_move_and_the_object_follows_the_start_during_the_delay()
    {
        var (from, to, landed) = (new Vector3(100, 0, 0), Vector3.Zero, 0);
        var animator = new LerpAnimator { Animation = new() };
        var move = animator.Play(
            new(_source, new AnimationTargetFunc(() => from), new AnimationTargetFunc(() => to), 0.5f, () => landed++)
        );
        _host.Step(15);
        from = new(200, 0, 0);
        _host.Step();
        Assert.Equal(from, _source.Position);

        _host.Step(43);
        to = new(0, 100, 0);
        _host.Step();
        Assert.Equal(new(100, 50, 0), _source.Position, Near);
        _host.Until(move);
        Assert.Equal((to, 1), (_source.Position, landed));
    }

    [Fact]
    public void The_path_keeps_its_side_when_the_target_passes_overhead()
    {
        var to = new Vector3(1, 100, 0);
        var animator = new LerpAnimator { Animation = new() { PositionCurveY = Hill } };
        animator.Play(new(_source, new AnimationTargetPoint(Vector3.Zero), new AnimationTargetFunc(() => to)));
        _host.Step(30);
        var before = _source.Position;
        to.X = -1;
        _host.Step();
        Assert.Equal(before, _source.Position, (a, b) => Vector3.Distance(a, b) < 5);
    }

    [Theory]
    [InlineData(false, 180)]
    [InlineData(true, 0)]
    public void Rotation_can_take_the_shorter_direction(bool isNearest, float middle)
    {
        var target = new AnimationTargetPoint(Vector3.Zero, new(0, 0, 10), Vector3.One);
        var start = new AnimationTargetPoint(Vector3.Zero, new(0, 0, 350), Vector3.One);
        var animator = new LerpAnimator { Animation = new() { UseNearestRotationZ = isNearest } };
        animator.Play(new(_source, start, target));
        _host.Step(30);
        Assert.Equal(middle, Math.Abs(_source.Angle), 0.1f);
    }

    [Fact]
    public void Duration_can_depend_on_distance()
    {
        _source.Position = new(100, 0, 0);
        var animator = new LerpAnimator
        {
            Animation = new() { TimeSource = TimeSource.Distance, Speed = 100 },
        };
        Assert.Equal(2, animator.GetDuration(_source, new AnimationTargetPoint(new Vector3(300, 0, 0))));
    }

    [Fact]
    public void Cancelling_or_restarting_completes_the_animation()
    {
        using var cancellation = new CancellationTokenSource();
        var landed = 0;
        var animator = new LerpAnimator { Animation = new() };
        var first = animator.Play(Move(100));
        _host.Step(10);
        var second = animator.Play(Move(200), ct: cancellation.Token);
        Assert.Equal((true, 1), (first.IsCompletedSuccessfully, landed));
        _host.Step(10);
        cancellation.Cancel();
        Assert.Equal((true, 2, 200), (second.IsCompletedSuccessfully, landed, _source.Position.X));

        LerpAnimatorData Move(float x) =>
            new(_source, new AnimationTargetPoint(new Vector3(x, 0, 0)), callback: () => landed++);
    }

    static bool Near(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 2;
}

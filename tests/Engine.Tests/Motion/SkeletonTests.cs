using System.Numerics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests.Motion;

public sealed class SkeletonTests : IDisposable
{
    readonly HeadlessHost _host = new();
    readonly SceneObject _root,
        _hand;
    readonly Skeleton _skeleton;

    public SkeletonTests()
    {
        _root = _host.Loop.Scene.Root.AddChild();
        _hand = _root.AddChild();
        _hand.Position = new(100, 0, 0);
        _skeleton = _root
            .Add(new Skeleton())
            .With("hand", _hand)
            .With(Slide("out", 0, 60))
            .With(Slide("hold", 60, 60))
            .With(Slide("rest", 0, 0));
    }

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(1, 130)]
    [InlineData(0, 100)]
    public void A_new_clip_cross_fades_from_the_previous_one(float mix, float expected)
    {
        _skeleton.SetAnimation(0, "hold", loop: true);
        _host.Step(5);

        _skeleton.SetAnimation(0, "rest", loop: true).MixDuration = mix;
        _host.Step(30);

        Assert.Equal(expected, _hand.Position.X, 1.5f);
    }

    static SkeletonClip Slide(string name, float from, float to) =>
        new SkeletonClip(name, 1).With("hand", t =>
            Pose.Identity with
            {
                Position = Vector3.UnitX * float.Lerp(from, to, t),
            }
        );
}

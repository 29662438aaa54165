using Core.Animators;
using Engine.Testing;

namespace Core.Tests.Animators;

public sealed class SequenceAnimatorTests
{
    [Fact]
    public void A_sequence_moves_several_objects_at_once()
    {
        using var host = new HeadlessHost(CommonInstaller.Install);
        var (source, other) = (host.Loop.Scene.Root.AddChild("Source"), host.Loop.Scene.Root.AddChild("Other"));
        var target = new AnimationTargetPoint(new Vector3(60, 0, 0));
        var animator = new SequenceAnimator { Animation = new() };
        var moves = animator.Play([new(source, target), new(other, target, delay: 0.5f)]);
        host.Step(45);
        Assert.Equal((45f, 15f), (MathF.Round(source.Position.X), MathF.Round(other.Position.X)));
        animator.Stop();
        Assert.Equal((true, 60, 60), (moves.IsCompletedSuccessfully, source.Position.X, other.Position.X));

        animator.Play([]);
        new LerpAnimator().Play(new(source, target));
        Assert.Equal(2, host.Lines.Count(line => line.StartsWith("Warning [Lerp Animator]")));
    }
}

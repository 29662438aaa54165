/*
 * Plays a two-clip skeleton state inside a state animator and follows it until its trigger leads
 * to the next state. The hand's x position shows how far the clips have come, and a step is a
 * sixtieth of a second.
 */
using Engine.Testing;

namespace Engine.Tests.Motion;

public sealed class SkeletonStateTests
{
    [Fact]
    public void A_state_plays_its_clips_in_order_and_then_sets_its_trigger()
    {
        using var host = new HeadlessHost();
        var root = host.Loop.Scene.Root.AddChild();
        var hand = root.AddChild();
        root.Add(new Skeleton()).With("hand", hand).With(Slide("out", 0, 60)).With(Slide("hold", 60, 60));
        var queued = 0;
        root.Add(new SkeletonStateBehaviourEventHandler()).With("hold", () => queued++);
        var animator = root.Add(new StateAnimator())
            .With(new AnimatorState("Idle", 0, _ => { }))
            .With(new AnimatorState("Point", 0, _ => { }))
            .With(new AnimatorTransition("Point", "Idle", "Done"));
        new SkeletonGraphicStateBehaviour(new("out"), new("hold", Delay: 0.5f))
        {
            TimeScale = 2,
            OnCompleteTrigger = "Done",
        }.Attach(animator, "Point", new(1));

        animator.Play("Point");
        // The event is raised when the clip is queued, so it arrives before any step was made.
        Assert.Equal(1, queued);
        host.Step(15);
        // 15 steps are 0.25 s, doubled by TimeScale to half of the one-second clip: 30 of 60. One
        // step moves the hand by 2, which the tolerance covers.
        Assert.Equal(30, hand.Position.X, 2.5f);
        host.Step(70);
        // After 85 steps the state must still run, and after 95 it must have ended. That fits 30
        // steps for each clip at double speed and 30 for a delay that is not sped up.
        Assert.Equal(("Point", 60), (animator.Current, hand.Position.X));
        host.Step(10);
        Assert.Equal("Idle", animator.Current);
    }

    static SkeletonClip Slide(string name, float from, float to) =>
        new SkeletonClip(name, 1).With("hand", t =>
            Pose.Identity with
            {
                Position = Vector3.UnitX * float.Lerp(from, to, t),
            }
        );
}

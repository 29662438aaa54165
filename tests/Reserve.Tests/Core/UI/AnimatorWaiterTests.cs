using Engine.Testing;

namespace Core.Tests.UI;

public sealed class AnimatorWaiterTests : IDisposable
{
    readonly HeadlessHost _host = new();
    readonly StateAnimator _animator;

    public AnimatorWaiterTests() =>
        _animator = _host
            .Loop.Scene.Root.AddChild()
            .Add(new StateAnimator())
            .With(new AnimatorState("idle", 0, _ => { }))
            .With(new AnimatorState("shown", 0.5f, _ => { }) { Events = [(0.25f, "half")] })
            .With(new AnimatorState("hidden", 0.1f, _ => { }))
            .With(new AnimatorTransition(null, "shown", UIAnimator.SHOW))
            .With(new AnimatorTransition("shown", "hidden", UIAnimator.HIDE));

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_marked_state_logs_its_entry_and_exit()
    {
        new DebugStateBehaviour("door").Attach(_animator, "shown");
        _animator.Play("shown");
        _animator.Play("hidden");

        Assert.Collection(
            _host.Lines.Where(line => line.Contains(nameof(DebugStateBehaviour))),
            line => Assert.Contains("Enter state shown (door)", line),
            line => Assert.Contains("Exit state shown (door)", line)
        );
    }

    [Fact]
    public void An_event_of_the_animator_ends_the_wait_for_it()
    {
        var proxy = _animator.Object.Add(new AnimatorAsyncProxy(_animator) { EnterEvents = { ["hidden"] = "gone" } });
        var replaced = proxy.SetTrigger("Show", "half");
        var half = proxy.SetTrigger("Show", "half");
        var shared = proxy.WaitEvent("half");
        _host.Step();
        Assert.True(replaced.IsCompleted);
        Assert.False(half.IsCompleted);
        _host.Step(20);
        Assert.True(half.IsCompleted && shared.IsCompleted);

        _host.Until(proxy.SetTrigger("Hide", "gone"), 2);
        var lost = proxy.Run("half");
        _animator.Object.IsActiveSelf = false;
        _host.Step();
        Assert.True(lost.IsCanceled);
        Assert.True(proxy.SetTrigger("Show", "half").IsCompleted); // An inactive animator raises no events.
    }

    [Theory]
    [InlineData("shown", 5, 1)]
    [InlineData("idle", 0.5f, 30)] // Already in this state; only a change into it counts.
    public void Waiting_for_a_state_ends_on_entry_or_timeout(string state, float seconds, int frames)
    {
        var waiter = _animator.Object.Add(new AnimatorWaiter(_animator));
        waiter.SetTrigger("Show");
        var wait = waiter.WaitState(state, seconds);
        for (var i = 0; i < frames; i++)
            _host.Step();
        Assert.False(wait.IsCompleted);
        _host.Until(wait, 3);
    }
}

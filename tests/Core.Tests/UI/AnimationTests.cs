using Engine.Testing;
using Xunit;

namespace Core.Tests.UI;

public sealed class AnimationTests : IDisposable
{
    readonly HeadlessHost _host = new();
    readonly StateAnimator _animator;

    public AnimationTests() =>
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
    public void Show_and_hide_last_as_long_as_their_clips_even_while_paused()
    {
        _host.Loop.TimeScale = 0;
        var screen = _animator.Object.Add(new UIAnimator(_animator) { HideDuration = 0.2f });
        Assert.InRange(Frames(screen.Show()), 29, 32);
        Assert.InRange(Frames(screen.Hide()), 12, 14);

        int Frames(Task play)
        {
            var start = _host.Loop.Frame.Number;
            _host.Until(play);
            return (int)(_host.Loop.Frame.Number - start);
        }
    }
}

/*
 * Exercises the static input blocker count and the back button listeners inside a headless host.
 * xUnit creates a new instance of the class for each test, so each one starts with its own host,
 * and Dispose shuts it down. Blocker tests compare the counter and the logged lines, while the
 * listener test presses Escape and looks at which listener counted it.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Common;

public sealed class EventSystemContainerTests : IDisposable
{
    readonly HeadlessHost _host = new(CommonInstaller.Install);

    public void Dispose() => _host.Dispose();

    static EventSystemContainer Container => EventSystemContainer.Instance!;

    [Fact]
    public void Input_is_off_until_every_blocker_is_gone()
    {
        Container.IsLogging = true;
        EventSystemContainer.IncreaseBlockerCount("one", 2);
        // The scope adds one to the two blockers already there and takes it back when disposed;
        // the owner passed in shows up in the log line by its type name.
        using (EventSystemContainer.Block(this))
            Assert.Equal(3, Container.Counter);
        EventSystemContainer.DecreaseBlockerCount();
        Assert.True(_host.Loop.Input.IsBlocked);
        // One blocker is left here, so taking two would give -1: that is logged as a warning and
        // the counter ends at 0.
        EventSystemContainer.DecreaseBlockerCount(count: 2);

        Assert.Equal(0, Container.Counter);
        Assert.Contains($"Info [EventSystem] Blocker count changed 2 -> 3 | {GetType().FullName}", _host.Lines);
        Assert.Contains("Warning [EventSystem] Blocker count < 0! (-1)", _host.Lines);
    }

    [Fact]
    public void A_block_from_before_a_reset_does_not_lift_newer_ones()
    {
        var old = EventSystemContainer.Block();
        EventSystemContainer.ResetBlockers();
        using var own = EventSystemContainer.Block();

        // The reset has already dropped this block, so disposing it must not take one from the
        // counter that now belongs to the newer block.
        old!.Dispose();
        Assert.Equal(1, Container.Counter);
    }

    [Fact]
    public void Escape_goes_to_the_newest_live_listener()
    {
        Listener below = Listen(),
            top = Listen();
        _host.Press(Key.Escape);
        Assert.Equal((0, 1), (below.Presses, top.Presses));

        // An inactive listener on top still keeps the press from those below it; the next one gets
        // its turn when the top object is destroyed.
        top.Object.IsActiveSelf = false;
        _host.Press(Key.Escape);
        Assert.Equal((0, 1), (below.Presses, top.Presses));

        top.Object.Destroy();
        using (EventSystemContainer.Block())
            _host.Press(Key.Escape);
        Assert.Equal(0, below.Presses);
        _host.Press(Key.Escape);
        Assert.Equal(1, below.Presses);

        // The listener is now registered twice and unregistered once, and it still receives the
        // press exactly once.
        Container.RegisterBackButtonListener(below);
        Container.UnregisterBackButtonListener(below);
        _host.Press(Key.Escape);
        Assert.Equal(2, below.Presses);
    }

    Listener Listen()
    {
        var listener = _host.Loop.Scene.Root.AddChild().Add<Listener>();
        Container.RegisterBackButtonListener(listener);
        return listener;
    }

    sealed class Listener : Component, EventSystemContainer.IBackButtonListener
    {
        public int Presses { get; private set; }

        public void OnBackButton() => Presses++;
    }
}

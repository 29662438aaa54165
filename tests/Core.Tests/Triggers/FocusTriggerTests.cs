using Engine.Testing;
using Xunit;

namespace Core.Tests.Triggers;

public class FocusTriggerTests
{
    [Theory]
    [InlineData(29.9, false, 0)]
    [InlineData(30, false, 1)]
    [InlineData(30, true, 0)]
    public void Fires_once_per_break_but_not_after_a_payment(double seconds, bool isPaying, int fired)
    {
        using var host = new HeadlessHost(project =>
        {
            CommonInstaller.Install(project);
            project.Bind<GameStateHolder>();
            ActionQueueInstaller.Install(
                project,
                new(new ActionPriorityGroup("All", true)) { { "Trigger", "All", 0 } }
            );
            TriggerInstaller.Install(project);
        });
        var count = 0;
        host.Get<TriggerManager>().Bind(nameof(FocusTrigger), this, () => count++);
        host.Get<IActionQueueExecutor>().Prepare();
        host.Get<IActionQueueExecutor>().Execute();

        if (isPaying)
            Tell("AghanimEvent.START_PURCHASE");
        Tell(ApplicationEventSignal.UNFOCUS);
        Tell(ApplicationEventSignal.PAUSE);
        host.Clock.UtcNow = host.Clock.UtcNow.AddSeconds(seconds);
        Tell(ApplicationEventSignal.RESUME);
        Tell(ApplicationEventSignal.FOCUS);
        host.Step(3);
        Assert.Equal(fired, count);

        void Tell(string signal) => host.Get<EventDispatcher>().Dispatch(new SignalEvent(signal));
    }
}

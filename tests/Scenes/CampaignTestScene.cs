using Engine.Testing;
using Game.Services.Kestrane;

namespace Scenes;

/// <summary>The whole game at home, with a calendar of one row that begins now.</summary>
public abstract class CampaignTestScene : TestScene
{
    protected abstract string Row { get; }

    /// <summary>The number on the play button.</summary>
    protected abstract int Level { get; }

    public override void Install(DependencyContainer services)
    {
        HomeStart.Install(services, Level, hasFeatures: true);
        Player.Quieten(services);
        var calendar = new TestCalendar(services.Get<Loop>().Clock.UtcNow.AddMinutes(-1)).SetRows(Row);
        calendar.Install(services);
        services.Closing += _ => calendar.Dispose();
    }

    public override void Build(DependencyContainer services) { }

    /// <summary>Moves the game's clock as the admin panel does, and lets the game notice it.</summary>
    protected static void Jump(HeadlessHost host, TimeSpan time)
    {
        TimeMachine.Timelapse += (long)time.TotalSeconds;
        host.Get<EventDispatcher>().Dispatch(new SignalEvent(TimeSignalEvent.TIMELAPSE));
        host.Get<KestraneManager>().ForcePush();
        host.Step(90);
    }

    /// <summary>Returns an action that lets the motion end, takes a picture and restores the window.</summary>
    protected static Action<string> Settled(HeadlessHost host, Action<string> shoot, int frames = 100) =>
        name =>
        {
            host.Step(frames);
            shoot(name);
            host.Step(2);
        };
}

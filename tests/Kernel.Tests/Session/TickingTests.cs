/*
 * Checks when timed features count down, using a fuse that is added to a running level. The fuse
 * holds its own time and loses whatever the level passes to TryTick, so its Timer shows directly
 * how much time was handed out. The test lets a second pass before the first tap and another after
 * it, then waits for the end.
 */
using Kernel.Level;
using Kernel.Session;
using Kernel.Tests.Level;

namespace Kernel.Tests.Session;

public sealed class TickingTests
{
    [Fact]
    public void Timers_start_with_the_first_move_and_ignore_the_game_speed()
    {
        var data = new TestLevel();
        data.Container("0:1 1:0 2:2");
        data.Container("2:3 3:2");
        using var session = new TestSession(data.Data).Begin();
        var fuse = new Fuse(session.Level.GetNextInstanceId(), session.Level.Conveyor.Slots[0].ID);
        session.Level.AddFeature(fuse);
        session.Get<GameSpeedManager>().ChangeSpeed();

        session.Host.Step(60);
        // The full 2 seconds are left although 60 frames have passed, because nothing has been
        // tapped yet.
        Assert.Equal(2, fuse.Timer);
        session.Tap(data.Data.CellSlots[0].ID);
        session.Host.Step(60);
        Assert.Equal(1, fuse.Timer, 0.05f);

        var moves = session.Level.UserProcesses;
        session.Host.Until(() => fuse.Timer <= 0);
        Assert.True(session.Level.UserProcesses > moves);
        session.Level.RemoveFeature(fuse);
        Assert.Empty(session.Level.TickableFeatures);
    }

    sealed class Fuse(int id, int ownerId) : IFeatureTickable
    {
        public int ID => id;
        public int OwnerID { get; set; } = ownerId;
        public bool IsActive => true;
        public FeatureData? Data => null;
        public float Timer { get; private set; } = 2;
        /// <summary>
        /// False at the starting value of 2, true from the first tick on.
        /// </summary>
        public bool Ticking => Timer < 2;
        public bool AlertActivated => false;
        public string AlertKeyMode => "fuse";

        public bool TryTick(float dt, out bool looksDifferent)
        {
            looksDifferent = false;
            // Returns false on the tick that reaches zero or goes below it.
            return (Timer -= dt) > 0;
        }

        public bool TryActiveAlert() => false;
    }
}

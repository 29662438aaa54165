/*
 * Checks that the conveyor's lever reverses it once per turn and only when allowed. The tests give
 * the level a Reverser where they need the lever, then step the host until the motor or a task is
 * done and compare the direction, the lever's state and the count of uses.
 */
using Kernel.Boosters;
using Kernel.Level;
using Kernel.Mechanics.ReverseLevers;
using Kernel.Session;
using Kernel.Tests.Level;
using Kernel.Tests.Session;

namespace Kernel.Tests.Mechanics;

public class ReverseLeverTests
{
    [Fact]
    public void The_lever_reverses_the_conveyor_unless_it_is_already_reversing()
    {
        var level = new TestLevel();
        level.Container("0:1 1:0");
        level.Data.Reverser = new() { ID = level.Data.GetNextInstanceId() };
        using var session = new TestSession(level.Data).Begin();
        var (handler, lever) = (session.Get<ReverseLever>(), session.Level.GetFeatures<ConveyorReverseModel>()[0]);

        // The second turn comes while the first is still under way and must be ignored, so the
        // count is 1 and the direction has changed once.
        handler.Turn(lever);
        handler.Turn(lever);
        session.Host.Until(() => !session.Motor.IsActive);
        Assert.Equal((true, true, 1), (session.Level.ConveyorFlipped, lever.State, session.Level.LeverUse));

        // With the motor at rest the lever works again and restores the direction, while the count
        // goes on to 2.
        handler.Turn(lever);
        session.Host.Until(() => !session.Motor.IsActive);
        Assert.Equal((false, false, 2), (session.Level.ConveyorFlipped, lever.State, session.Level.LeverUse));

        // The two blocks lie in each other's cells, so both have to be tapped to win.
        foreach (var cell in level.Data.CellSlots)
            session.Tap(cell.ID);
        session.Host.Until(() => session.Level.Locked == LockedValue.Win);
    }

    [Fact]
    public void The_lever_stays_while_a_booster_waits_for_its_target()
    {
        var level = new TestLevel();
        level.Container("0:1 1:0");
        level.Data.Reverser = new() { ID = level.Data.GetNextInstanceId() };
        using var session = new TestSession(level.Data).Begin();

        // Not awaited, because the task would wait for a target that this test never picks.
        session.Get<GameplayPicker>().ActivatePickBlockMode().Forget();
        session.Get<ReverseLever>().Turn(session.Level.GetFeatures<ConveyorReverseModel>()[0]);

        Assert.Equal((false, 0), (session.Motor.IsActive, session.Level.LeverUse));
    }

    [Fact]
    public void A_restart_while_the_conveyor_slows_down_does_not_reverse_the_new_level()
    {
        var level = new TestLevel();
        level.Container("0:1 1:0");
        using var session = new TestSession(level.Data).Begin();

        // The reversal is started but not awaited, so it is still pending when the next level
        // begins. It is run to its end afterwards, since only then could it flip the new level.
        var reversal = session.Motor.SwitchDirection();
        var next = new GameParams(0, GameParams.SEAMLESS_TRANSITION_SOURCE);
        session.Host.Until(session.Get<GameplayManager>().OnSeamlessTransitionStart(next));
        session.Host.Until(reversal);

        Assert.False(session.Level.ConveyorFlipped);
    }
}

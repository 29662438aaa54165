/*
 * Follows bombs from the first move to the explosion or to their removal, together with the red
 * alert that warns of them. Every test fills _level, calls Start, and makes a tap to set the
 * timers running. It then waits on the state of the model, not on a fixed time, with a frame limit
 * where the wait is long. _alert is shared between Start, which puts it on the session's canvas,
 * and the assertions.
 */
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Kernel.Tests.Boosters;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.Mechanics;

public sealed class BombTests
{
    readonly FieldBuilder _level = new() { BombSeconds = 12 };
    readonly RedFrameAlert _alert = new();

    /// <summary>
    /// The three cases differ in where the bomb is when it goes off. Tapping cell 0 leaves it in
    /// its cell, tapping cell 1 sends it out, and filled conveyor slots hold it back in the
    /// unloader.
    /// </summary>
    [Theory]
    [InlineData("in its cell", 0, typeof(ContainerSlotModel))]
    [InlineData("on the conveyor", 1, typeof(ConveyorSlotModel))]
    [InlineData("in the unloader", 1, typeof(ConveyorUnloaderModel))]
    public void A_bomb_raises_the_alert_and_then_loses_the_level(string where, int tappedCell, Type holder)
    {
        _level.Container("0:1 1:2! 1:3! 0:0 1:0 1:1");
        // No slot takes the bomb, so it stays in the queue.
        for (var i = 0; i < _level.Data.AmountSlots && where == "in the unloader"; i++)
            _level.Put(new ConveyorColorSlotData { Color = 0, Shape = BlockShape.Count }, i);
        using var session = Start();
        var bombs = session.Level.GetFeatures<BombColorModel>();
        // Time passes without a move here, and the timer must still show its full 12 seconds.
        session.Host.Step(300);
        Assert.Equal(12, bombs[0].Timer);
        // Any change of the lock other than to LoseBomb clears the input block, so the session can
        // go on until the bomb itself ends it.
        session.Level.OnLockedChanged += () =>
            session.Level.IsBlockedUserInput &= session.Level.Locked == LockedValue.LoseBomb;

        session.Take<ContainerSlotModel>(tappedCell);
        session.Host.Until(() => _alert.IsAlert);
        // The alert starts when 10 of the 12 seconds are left; the range allows for the length of
        // a frame.
        Assert.InRange(bombs[0].Timer, 9.9f, 10);
        // Takes back any lock set so far, so that the next wait ends on the bomb's own loss.
        session.Level.ChangeLockedState(LockedValue.None, withNotifier: false);
        session.Host.Until(() => session.Level.Locked == LockedValue.LoseBomb, 1000);
        session.Settle();

        // The exploded bomb is named as the reason for the loss, while the other one ends with its
        // full time and keeps the only bomb view.
        Assert.Same(bombs[0], session.Level.LoseTargetReason);
        Assert.Equal((12, false), (bombs[1].Timer, _alert.IsAlert));
        // The exploded bomb leaves one ordinary block of the cylinder shape, which must still
        // belong to the holder the bomb was in.
        var left = Assert.Single(session.Level.GetFeatures<BlockColorModel>(), block =>
            block.Shape == BlockShape.BombCylinder
        );
        session.Level.TryGetModel(left.OwnerID, out var owner);
        Assert.IsType(holder, owner);
        Assert.Single(session.Get<ViewManager>().Views.OfType<BombColorView>());
        Assert.True(session.Get<ViewManager>().FindView<BlockColorView>(left)!.Object.IsActive);
    }

    /// <summary>
    /// The times lie 0.2 seconds apart, so the explosion catches the tapped bomb at different
    /// moments of its way out of the cell.
    /// </summary>
    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.25f)]
    [InlineData(0.45f)]
    [InlineData(0.65f)]
    [InlineData(0.85f)]
    public void A_bomb_tapped_at_the_last_moment_leaves_one_block_behind(float secondsLeft)
    {
        _level.Container("0o:1 0o:2");
        _level.Container("1:0o 1:0!", 5);
        using var session = Start();
        var bomb = session.Level.GetFeatures<BombColorModel>()[0];
        // Cells are counted across both containers: this tap on the first one starts the clock,
        // and the bomb waits in cell 3.
        session.Take<ContainerSlotModel>(1);
        session.Host.Until(() => bomb.Timer <= secondsLeft, 1000);

        Assert.True(session.Tap(bomb.OwnerID));
        session.Host.Until(() => session.Level.Locked == LockedValue.LoseBomb);
        session.Host.Step(120);
        session.Settle();

        Assert.Empty(session.Get<ViewManager>().Views.OfType<BombColorView>());
        var left = Assert.Single(session.Level.GetFeatures<BlockColorModel>(), block =>
            block.Shape == BlockShape.BombCylinder
        );
        Assert.True(session.Get<ViewManager>().FindView<BlockColorView>(left)!.Object.IsActive);
        // A block still counted as flying, or a second view for it, would show that the explosion
        // had cut a move short.
        Assert.False(session.Level.ConveyorUnloaderModel.HasFlyBlocks);
        session.AssertViewsInPlace();
    }

    [Fact]
    public void A_bomb_that_leaves_with_its_container_ends_the_alert()
    {
        _level.Container("0o:0! 0o:1");
        _level.Container("1:0o 1:2", 5);
        using var session = Start();

        // Taking block 1 frees cell 1 and starts the timer. Block 0 from cell 2 can then fill it,
        // which completes the container with the bomb still inside.
        session.Take<ContainerSlotModel>(1);
        session.Host.Until(() => _alert.IsAlert);
        session.Take<ContainerSlotModel>(2);
        session.Host.Until(() => session.Level.TickableFeatures.Count == 0);
        // One more frame lets the alert notice that nothing is ticking any more.
        session.Host.Step();

        Assert.False(_alert.IsAlert);
    }

    [Fact]
    public void A_certain_win_ends_the_alert()
    {
        _level.Container("0o:0! 0o:1");
        _level.Container("1:0o 1:2", 5);
        using var session = Start();
        session.Take<ContainerSlotModel>(1);
        session.Host.Until(() => _alert.IsAlert);

        // No block is moved after the alert starts, so fast mode alone has to end it.
        session.Level.ActivateFastMode();
        session.Host.Step();

        Assert.False(_alert.IsAlert);
    }

    [Fact]
    public void A_bomb_in_a_generator_waits_until_its_container_is_out()
    {
        // The first container holds its two blocks in swapped cells, so it takes both taps to
        // complete it and let the second one out.
        _level.Generator(new(1.8f, -5), [Direction.Right], "0:1 1:0", "0o:1! 1o:0o");
        using var session = Start();
        var bomb = session.Level.GetFeatures<BombColorModel>()[0];

        session.Take<ContainerSlotModel>(0);
        session.Host.Step(300);
        // The first move has been made, yet this bomb's timer must stand still while its container
        // is inside the generator.
        Assert.Equal(12, bomb.Timer);
        session.Take<ContainerSlotModel>(1);
        session.Host.Until(() => bomb.Ticking, 2000);
    }

    TestSession Start()
    {
        var session = new TestSession(_level.Data).Begin();
        // The session settles before the alert joins the canvas and gets its services, so the
        // alert sees only what happens afterwards.
        session.Settle();
        session.Host.Canvas.Add(_alert);
        session.Host.Services.Inject(_alert);
        return session;
    }
}

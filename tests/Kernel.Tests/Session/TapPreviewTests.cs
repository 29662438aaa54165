/*
 * Drives whole sessions through posted pointer events and checks the two previews that a pointer
 * over a block gives: the block rises, and the unloader's counter announces how many blocks would
 * come. Both tests put the scene view on the canvas and step once before they turn a cell's
 * position into a view point. After that, events reach the views only through the steps that
 * follow them.
 */
using System.Numerics;
using Kernel.Tests.Level;
using Kernel.View;

namespace Kernel.Tests.Session;

public sealed class TapPreviewTests
{
    [Fact]
    public void A_block_that_lands_under_a_resting_pointer_settles_until_the_pointer_moves()
    {
        var level = new TestLevel(slots: 3);
        var container = level.Container("0:1 3:2");
        level.Container("1:0 1:1").Position = new(9, 0, 0);
        level.Container("2:3").Position = new(9, 9, 0);
        using var session = new TestSession(level.Data).Begin();
        var view = session.Get<ViewManager>().Scene.View;
        session.Host.Canvas.Add(view);
        session.Host.Step();
        var cell = session.Level.AllContainers[0].Slots[0];
        var at = view.ToViewPoint(container.Position + new Vector3(cell.Position, 0));

        session.Host.Click(at);
        // Retries each frame until the tap is accepted. It sends a block of color 0 to the cell
        // that the click has just emptied, right under the resting pointer.
        session.Host.Until(() => session.Tap(level.Data.CellSlots[2].ID));
        session.Host.Until(() => cell.HasInstalledBlock && !session.Graph.IsLocked(cell));
        for (var frame = 0; frame < 20; frame++)
        {
            session.Host.Step();
            Assert.Equal(0, Raise());
        }

        session.Host.Loop.Input.Post(new PointerEvent(PointerKind.Move, at + Vector2.One));
        session.Host.Step(5);
        Assert.True(Raise() > 0);

        // Looks the view up on every call, because the cell holds another block after the
        // exchange.
        float Raise() => session.Get<ViewManager>().FindView<BlockColorView>(cell.Block!)!.Raise;
    }

    [Fact]
    public void The_counter_shows_how_many_slots_the_blocks_under_the_pointer_would_take()
    {
        var level = new TestLevel(slots: 3);
        var container = level.Container("0:1 0:1");
        using var session = new TestSession(level.Data).Begin();
        var views = session.Get<ViewManager>();
        var view = views.Scene.View;
        session.Host.Canvas.Add(view);
        session.Host.Step();
        var cell = session.Level.AllContainers[0].Slots[0];
        var unloader = views.FindView<ConveyorUnloaderView>(session.Level.ConveyorUnloaderModel)!;

        PointAt(view.ToViewPoint(container.Position + new Vector3(cell.Position, 0)));
        // Both blocks have color 1, so pointing at one of them counts the two.
        Assert.Equal(2, unloader.Coming);

        PointAt(Vector2.One);
        Assert.Equal(0, unloader.Coming);

        void PointAt(Vector2 at)
        {
            session.Host.Loop.Input.Post(new PointerEvent(PointerKind.Move, at));
            session.Host.Step(2);
        }
    }
}

/*
 * Checks what the player sees of a level: how blocks sit in their slots, the art of trays and belt
 * corners, numbers on ice, outlines, and the queue at the unloader. Most tests build a small level
 * in which each cell is written as slot color, colon, block color, run it in a session and read
 * the state of the views frame by frame. The queue tests share FillQueue, which taps a group of
 * blocks into the unloader, and QueuePositions, which measures where they stand. Art and belt
 * geometry are tested without a session.
 */
using System.Numerics;
using Engine.Graphics;
using Kernel.Art;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Moves;
using Kernel.Tests.Level;
using Kernel.Tests.Mechanics;
using Kernel.Tests.Session;
using Kernel.View;
using SkiaSharp;

namespace Kernel.Tests.View;

public sealed class LevelLookTests
{
    [Fact]
    public void A_block_is_loose_on_a_wrong_slot_upright_on_its_way_and_sunk_in_the_right_one()
    {
        var data = new TestLevel();
        data.Container("0:1 0:0", 2);
        data.Container("1 1:0", 4);
        using var session = new TestSession(data.Data).Begin();
        var slots = session.Level.AllContainers[0].Slots;
        var views = session.Get<ViewManager>();
        var wrong = views.FindView<BlockColorView>(slots[0].Block!)!;
        Assert.Equal(BlockFit.Sunk, views.FindView<BlockColorView>(slots[1].Block!)!.Fit);

        // Records changes only, so the final comparison fails if a state is skipped, repeated or
        // out of order.
        List<BlockFit> seen = [wrong.Fit];
        session.Tap(slots[0].ID);
        for (var i = 0; i < 600; i++)
        {
            session.Host.Step();
            if (wrong.Fit != seen[^1])
                seen.Add(wrong.Fit);
        }

        Assert.Equal([BlockFit.Loose, BlockFit.Free, BlockFit.Sunk], seen);
    }

    [Fact]
    public void A_block_regains_its_shape_when_its_landing_is_cut_short()
    {
        var data = new TestLevel();
        data.Container("0:1 0:0", 2);
        using var session = new TestSession(data.Data).Begin();
        var block = session.Level.AllContainers[0].Slots[0].Block!;
        var effect = session.Get<ViewManager>().FindView<BlockColorView>(block)!.SpringEffect;

        effect.PlayLanding();
        session.Host.Step(5);
        // Proves that the landing is under way. Otherwise the zero below would hold without any
        // reset.
        Assert.NotEqual(0, effect.Stretch);
        effect.SetEnable(false);
        session.Host.Step();

        Assert.Equal(0, effect.Stretch);
    }

    [Fact]
    public void The_white_emblem_of_a_free_cell_stands_out_in_every_color() =>
        Assert.All(BlockColorPalette.All, color => Assert.InRange(color.SlotColor.Lightness(), 0, 0.85f));

    [Fact]
    public void The_line_between_two_colors_runs_through_the_wall_of_the_container()
    {
        // The tile is 100 by 100. The other 40 rows leave room for the rim and the wall below it.
        using var picture = new SKBitmap(100, 140);
        using (var canvas = new SKCanvas(picture))
            TrayArt.Divider(isLeft: true, Sides.Left | Sides.Top).Draw(canvas, new(0, 0, 100, 100));

        var bottom = 100 + TrayArt.Rim + TrayArt.Height;
        // The left divider runs along x = 0. It must still be visible in the last row of the wall
        // and be gone four pixels below it.
        Assert.NotEqual(0, picture.GetPixel(0, (int)bottom - 1).Alpha);
        Assert.Equal(0, picture.GetPixel(0, (int)bottom + 4).Alpha);
    }

    /// <summary>
    /// The cover is a column shifted sideways or a row shifted along y, so the free part of the ice
    /// lies in a different direction each time.
    /// </summary>
    [Theory]
    [InlineData("1/1", 0.65f, 0)]
    [InlineData("1 1", 0, 0.65f)]
    public void The_number_on_ice_stays_in_sight_under_a_cover(string cover, float x, float y)
    {
        var data = new TestLevel();
        var below = data.Container("0:1 0:0/0:0 0:0", 2);
        var top = data.Container(cover, 4);
        top.Position = below.Position + new Vector3(x, y, -1);
        // The overlap in position alone doesn't say what is covered; the level data lists it by
        // ID.
        top.CoveredIds.Add(below.ID);
        data.Blocker(below, 2);
        using var session = new TestSession(data.Data).Begin();
        var ice = Assert.Single(session.Level.GetFeatures<ContainerBlockerModel>().ToArray());

        var view = session.Get<ViewManager>().FindView<ContainerBlockerView>(ice)!;

        var container = ice.OwnerModel.CreateRect2D(local: false);
        // NumberPlace is an offset from the container's center, so it is added to the center in
        // level coordinates before the two rectangles are asked.
        var place = container.Center + view.NumberPlace;
        Assert.True(container.Contains(place));
        Assert.False(
            session.Level.AllContainers.Single(model => model.ID == top.ID).CreateRect2D(false).Contains(place)
        );
    }

    [Fact]
    public void The_outline_grows_when_a_container_is_uncovered()
    {
        var data = new TestLevel();
        data.Container("0:1 0:0", 2);
        var top = data.Container("1 1:1", 4);
        top.Position = top.Position with { Z = -1 };
        top.CoveredIds.Add(data.Data.CellBlocks[0].ID);
        data.Container("2:1 2:0", 4).Position = new(9, 0, 0);
        using var session = new TestSession(data.Data).Begin();
        // Puts the models in the order of the level data, so that the indexes below match the
        // containers as they were added.
        var containers = data.Data.CellBlocks.ConvertAll(c => session.Level.AllContainers.First(m => m.ID == c.ID));
        var outline = session.Get<ViewManager>().FindView<ContainerView>(containers[0])!.Outline;
        Assert.Equal(0.8f, outline.Scale.X);

        // Sends the block of color 1 to the only empty cell of that color, in the top container.
        // That completes the top container and uncovers the first one.
        session.Tap(containers[2].Slots[0].ID);

        // Catching a value in between shows that the outline grows over several frames instead of
        // jumping from 0.8 to 1.
        session.Host.Until(() => outline.Scale.X is > 0.85f and < 0.95f);
        session.Host.Until(() => outline.Scale.X == 1);
    }

    [Fact]
    public void The_queue_moves_up_through_the_doors_and_starts_afresh_when_it_is_empty()
    {
        using var session = FillQueue(out var view);
        var unloader = session.Level.ConveyorUnloaderModel;
        // All three blocks count from the tap itself, before any further frame.
        Assert.Equal("3/6", view.Label);

        session.Host.Until(() => view.DoorLeft.Scale.X == UnloadBlockToSlotAnimation.OPEN_SCALE);
        Assert.Contains($"DequeueUnloader {unloader.ID}", session.Graph.Describe());
        // Two of the three blocks have left and the queue has moved up by two places, so the last
        // block must now stand at the front, at position 0.
        session.Host.Until(() => unloader.UnloadedCount == 2 && view.QueueOffset == 2);
        session.Host.Step();
        Assert.Equal(0, QueuePositions(session, view).Single(), 0.001f);

        session.Host.Until(() => unloader.ItemsCount == 0 && session.Graph.Describe() == "");
        // With the queue empty, the count and the offset are back at zero, ready for the next
        // blocks, and the door is closed.
        Assert.Equal((0, 0, 1), (unloader.UnloadedCount, view.QueueOffset, view.DoorRight.Scale.X));
    }

    [Fact]
    public void The_queue_never_moves_back()
    {
        var data = new TestLevel(5, 5, slots: 6);
        data.Container("0:1 0:1 0:1 0:1");
        data.Container("1 1 1 1").Position = new(9, 0, 0);
        using var session = new TestSession(data.Data).Begin();
        var slots = session.Level.AllContainers[0].Slots;
        // The views are collected before the tap, because the slots lose their blocks with it.
        var blocks = slots.ConvertAll(slot => session.Get<ViewManager>().FindView<BlockColorView>(slot.Block!)!.Object);
        var queued = new Dictionary<SceneObject, float>();

        session.Tap(slots[0].ID);
        for (var i = 0; i < 300; i++)
        {
            session.Host.Step();
            foreach (var block in blocks.Where(static block => block.Parent!.Name.StartsWith("UnloaderSlot")))
            {
                var x = block.WorldPosition().X;
                // The front of the queue lies toward smaller X. Each block may only keep its last
                // X or lower it, and 10 is the limit for its first appearance.
                Assert.InRange(x, -10, queued.GetValueOrDefault(block, 10) + 0.001f);
                queued[block] = x;
            }
        }
        // Guards against an empty pass: all four blocks must have been seen in the queue.
        Assert.Equal(4, queued.Count);
    }

    [Fact]
    public void Restructuring_closes_a_gap_in_the_queue()
    {
        using var session = FillQueue(out var view, isRunning: false);
        var unloader = session.Level.ConveyorUnloaderModel;
        var before = QueuePositions(session, view);
        var blocks = new List<Kernel.Blocks.IBlockColorFeature>();
        unloader.GetSortedQueue(blocks);
        unloader.RemoveFeature(blocks[1]);
        // The model and the view each keep the block's place, so both have to release it before
        // the queue can close up.
        view.FreeUnloadedSlot(blocks[1].ID);

        session.Host.Loop.Run(view.RestructuringActiveSlots(0.5f), view.Object);
        // The move takes 0.5 seconds, or 30 frames. After 15 the former third block is between its
        // old place and the second; after 35 it has arrived.
        session.Host.Step(15);
        Assert.InRange(QueuePositions(session, view)[1], before[1] + 0.1f, before[2] - 0.1f);
        session.Host.Step(20);

        Assert.Equal(before[..2], QueuePositions(session, view));
    }

    [Fact]
    public void A_diagonal_is_straight_and_joins_its_neighbors()
    {
        // A staircase that goes right, up, right, up: a left, a right and another left turn.
        var first = BeltCorner.Of(BeltPiece.IntoDiagonal, new(-1, 0), new(0, 0), new(0, 1));
        var middle = BeltCorner.Of(BeltPiece.InnerDiagonal, new(0, 1), new(0, 2), new(1, 2));
        var last = BeltCorner.Of(BeltPiece.OutOfDiagonal, new(1, 2), new(2, 2), new(2, 3));

        Assert.Equal((new Vector2(-1, 0), new Vector2(2, 3)), (first.From, last.To));
        // Distances can't be negative, so a sum of zero means that both joints are closed.
        Assert.Equal(0, Vector2.Distance(first.To, middle.From) + Vector2.Distance(middle.To, last.From), 0.001f);
        // Equal X and Y make a direction of 45 degrees. The corners must meet the middle piece at
        // that angle, or the belt would show a kink.
        foreach (var tangent in new[] { first.To - first.Second, middle.To - middle.From, last.First - last.From })
            Assert.Equal(tangent.X, tangent.Y, 0.001f);
    }

    /// <summary>
    /// Fills the unloader with three blocks of color 1 and hands the session over to the caller,
    /// who must dispose it. With isRunning false the conveyor stands still, and 90 frames give the
    /// blocks time to take their places and stay there.
    /// </summary>
    static TestSession FillQueue(out ConveyorUnloaderView view, bool isRunning = true)
    {
        var data = new TestLevel(5, 5, slots: 6);
        data.Container("0:1 0:1 0:1");
        data.Container("1:0 1:0 1:0").Position = new(9, 0, 0);
        var session = new TestSession(data.Data);
        _ = isRunning ? session.Begin() : session.BeginStill();
        session.Tap(session.Level.AllContainers[0].Slots[0].ID);
        if (!isRunning)
            session.Host.Step(90);
        view = session.Get<ViewManager>().FindView<ConveyorUnloaderView>(session.Level.ConveyorUnloaderModel)!;
        return session;
    }

    /// <summary>
    /// Gives each queued block's X relative to the unloader, sorted from the front. Rounding to
    /// three decimals lets two measurements be compared exactly.
    /// </summary>
    static float[] QueuePositions(TestSession session, ConveyorUnloaderView unloader) =>
        [
            .. session
                .Level.ConveyorUnloaderModel.Queue.Select(session.Get<ViewManager>().FindView<BlockColorView>)
                .Select(view => MathF.Round(view!.Object.WorldPosition().X - unloader.Object.WorldPosition().X, 3))
                .Order(),
        ];
}

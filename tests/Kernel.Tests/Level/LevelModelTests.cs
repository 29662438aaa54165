using System.Numerics;
using Engine.Testing;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.Level;

public class LevelModelTests
{
    [Theory]
    [InlineData("first.json")]
    [InlineData("030.json")]
    [InlineData("036.json")]
    [InlineData("060.json")]
    public void A_level_file_becomes_a_level(string file)
    {
        var data = LevelData.Parse(TestData.Read(file));

        var level = TestLevel.Load(data);

        Assert.Equal(data.ConveyorSegments.Count, level.Conveyor.Loop.Count);
        Assert.Equal(data.CellBlocks.Count, level.AllContainers.Count);
        Assert.Equal(data.CellSlots.Count, level.AllContainers.Sum(container => container.Slots.Count));
        Assert.Equal(
            data.BlockColors.Count,
            level.AllContainers.Sum(container => container.Slots.Count(slot => slot.Block != null))
        );
        Assert.Equal(
            Enumerable.Range(1, data.CellBlocks.Count),
            level.AllContainers.Select(c => c.ConveyorPriority).Order()
        );
        Assert.Equal(3, level.GetObjects<ContainerModel>().Count(container => container.IsStorage));
        Assert.True(level.Bounds.Min.Y < level.StoragePosition.Y);
    }

    [Fact]
    public void Segment_paths_join_without_gaps()
    {
        var conveyor = TestLevel.Load(LevelData.Parse(TestData.Read("060.json"))).Conveyor;

        foreach (var path in conveyor.Loop.Select(segment => segment.Paths[0]))
        {
            var next = path.OutputModel.GetNextPath(path.Current.ID)!;
            Assert.Equal(0, (path.EvaluatePosition(1) - next.EvaluatePosition(0)).Length(), 4);
            Assert.Same(path, next.InputModel.GetPrevPath(next.Current.ID));
        }
    }

    [Fact]
    public void Portals_lead_to_their_partners_and_share_a_color()
    {
        var test = new TestLevel(5, 3);
        test.Container("1");
        foreach (var (from, to) in ((int, int)[])[(1, 2), (7, 8)])
        {
            MakePortal(test, from, to, SegmentType.Portal, 1);
            MakePortal(test, to, from, SegmentType.PortalFlip, 0);
        }

        var level = test.Build();

        Assert.Equal(test.Segments.Select(segment => segment.ID), level.Conveyor.Loop.Select(segment => segment.ID));
        Assert.Equal([0, 0, 1, 1], level.GetFeatures<ConveyorPortalModel>().Select(portal => portal.ColorIndex));
    }

    [Fact]
    public void A_conveyor_slot_is_drawn_no_farther_than_the_middle_of_a_portal()
    {
        var test = new TestLevel(5, 3);
        test.Container("1:2");
        MakePortal(test, 1, 2, SegmentType.Portal, 1);
        MakePortal(test, 2, 1, SegmentType.PortalFlip, 0);
        using var session = new TestSession(test.Data).Begin();
        var slot = session.Level.Conveyor.Slots[0];
        var view = session.Get<ViewManager>().FindView<ConveyorSlotView>(slot)!;

        session.Host.Until(() => slot.Path.Current.ID == test.Segments[1].ID && slot.Progress > 0.7f);
        Assert.Equal(test.Segments[1].Position, view.Object.Position.AsVector2());

        session.Host.Until(() => slot.Path.Current.ID == test.Segments[2].ID);
        Assert.Equal(test.Segments[2].Position, view.Object.Position.AsVector2());
    }

    static void MakePortal(TestLevel test, int at, int partner, SegmentType type, int link)
    {
        var segment = test.Segments[at];
        segment.Type = type;
        segment.Links[link] = new() { Type = SegmentLinkType.Portal };
        var linked = test.Segments[partner].ID;
        test.Data.ConveyorPortals.Add(
            new()
            {
                ID = test.Data.GetNextInstanceId(),
                OwnerID = segment.ID,
                LinkedSegmentID = linked,
            }
        );
    }

    [Fact]
    public void A_covered_container_comes_free_when_the_last_one_on_it_has_gone()
    {
        var test = new TestLevel();
        var below = test.Container("1:2");
        var above = test.Container("2:1");
        above.CoveredIds.Add(below.ID);
        var level = test.Build();
        var (covered, cover) = (level.AllContainers[0], level.AllContainers[1]);
        Assert.True(covered.IsBlocked && covered.Slots[0].Block!.IsBlocked);

        covered.RemoveOverlap(cover.ID);
        level.RemoveObject(cover);
        var changed = new List<IFeatureSlave>();
        level.UpdateContainerUnlockState(true, covered, changed);

        Assert.False(covered.IsBlocked || covered.Slots[0].Block!.IsBlocked);
        Assert.Equal([covered.Slots[0].Block!], changed);
        Assert.DoesNotContain(cover, level.GetWatchers(test.Segments[0].ID));
    }

    [Fact]
    public void A_spring_is_charged_when_it_comes_within_reach_and_jumps_once()
    {
        var test = new TestLevel();
        var below = test.Container("1:2");
        test.Container("2:1").CoveredIds.Add(below.ID);
        test.Data.BlockColors[0].Spring = true;
        var level = test.Build();
        var covered = level.AllContainers[0];
        var spring = (IBlockColorFeature)covered.Slots[0].Block!;
        level.UpdateContainerUnlockState(covered);
        Assert.Empty(level.ChargedSprings);

        covered.RemoveOverlap(level.AllContainers[1].ID);
        level.UpdateContainerUnlockState(covered);
        Assert.Equal([spring], level.ChargedSprings);

        level.TryDischargeSpring(spring);
        level.TryDischargeSpring(spring);
        level.UpdateContainerUnlockState(covered);
        Assert.Equal([spring], level.DischargedSprings);
        Assert.Single(level.ChargedSprings);
    }

    [Fact]
    public void Storages_open_one_by_one_and_are_centered()
    {
        var test = new TestLevel();
        test.Container("1");
        var spare = test.Build().StorageContainerModel;
        var opened = new List<ContainerModel>();
        while (spare.TryGetStorageContainer(out var next))
        {
            spare.Use(next);
            opened.Add(next);
        }
        Assert.Equal(3, opened.Distinct().Count());

        spare.Free(opened[0]);

        Assert.Equal(opened[1..], spare.Storage);
        Assert.Equal(
            [-0.5f, 0.5f],
            spare.CalculatePositions().Select(place => MathF.Round((place - spare.Position).X / spare.Spacing, 3))
        );
        Assert.True(spare.TryGetStorageContainer(out var again) && again == opened[0]);
    }

    [Fact]
    public void Objects_can_be_removed_during_enumeration()
    {
        var test = new TestLevel();
        for (var i = 0; i < 3; i++)
            test.Container("1");
        var level = test.Build();

        foreach (var container in level.GetObjects<IOverlapping>().OfType<ContainerModel>())
            if (!container.IsStorage)
                level.RemoveObject(container);

        Assert.All(level.GetObjects<IOverlapping>(), left => Assert.True(((ContainerModel)left).IsStorage));
        Assert.Equal(3, level.GetObjects<IOverlapping>().Length);
    }

    [Fact]
    public void Fog_lifts_from_the_next_layer_although_objects_moved_meanwhile()
    {
        var test = new TestLevel();
        for (var layer = 0; layer < 3; layer++)
            test.Container("1").Position += new Vector3(0, 0, -layer);
        test.Data.VisibleLayers = 1;
        var level = test.Build();
        var top = level.AllContainers[2];
        Assert.Equal([false, false, true], level.AllContainers.Select(level.IsVisibleContainer));

        top.Position = default;
        level.RemoveObject(top);
        level.UpdateMaxLayer();

        Assert.Equal([false, true], level.AllContainers.Select(level.IsVisibleContainer));
    }

    [Theory]
    [InlineData(3, 2, "0,0 1,0 2,0 0,1 1,1 2,1")]
    [InlineData(-3, 2, "2,0 1,0 0,0 2,1 1,1 0,1")]
    [InlineData(3, -2, "0,1 1,1 2,1 0,0 1,0 2,0")]
    public void Cells_fill_their_container_row_by_row(int width, int height, string places)
    {
        var test = new TestLevel();
        test.Container("1 2 3/4 5 6").Size = new(width, height);

        var slots = test.Build().AllContainers[0].Slots;

        Assert.Equal(
            places,
            string.Join(' ', slots.Select(slot => $"{slot.LayoutPosition.X},{slot.LayoutPosition.Y}"))
        );
    }

    [Theory]
    [InlineData(0, "0 1 4")]
    [InlineData(2, "2")]
    [InlineData(3, "3 4 1 0")]
    public void A_tap_takes_connected_equal_blocks(int tapped, string taken)
    {
        var test = new TestLevel();
        test.Container("2:1 2:1 2:2/1:1 2:1 2:3");
        var container = test.Build().AllContainers[0];
        var blocks = new List<IBlockColorFeature>();

        container.FillWithSameBlocks(container.Slots[tapped], blocks);

        Assert.Equal(
            taken,
            string.Join(' ', blocks.Select(block => container.Slots.FindIndex(slot => slot.Block == block)))
        );
    }

    [Fact]
    public void An_edited_level_is_saved_whole()
    {
        var data = LevelData.Parse(TestData.Read("every-kind.json"));
        var level = new LevelModel(KernelMechanics.Plan, new ConveyorSegmentsConfig(), new ViewConfig());
        level.SetData(data);

        using (new LoggedErrors())
            level.AddRecords();
        var saved = level.GetData();

        Assert.Equal(data.Version + 1, saved.Version);
        saved.Version = data.Version;
        Assert.Equal(data.ToText(), saved.ToText());
    }

    [Fact]
    public void Equal_blocks_side_by_side_are_one_group()
    {
        var test = new TestLevel();
        test.Container("9:1 9:2 9:1/9:1 9:2 9:2/9 9:1 9:2");

        var groups = new GridBlockGroupAnalyzer().GetGroups(test.Build().AllContainers[0]).Select(group => group.Count);

        Assert.Equal([2, 4, 1, 1], groups);
    }

    [Fact]
    public void The_mechanics_of_a_level_are_listed()
    {
        var level = new LevelModel(KernelMechanics.Plan, new ConveyorSegmentsConfig(), new ViewConfig());
        level.SetData(LevelData.Parse(TestData.Read("every-kind.json")));
        level.AddRecords();
        foreach (var record in level.LevelData.GetAllConveyorSlotsFeatures())
            level.AddFeatureSimple(record.ToModel()!);
        var mechanics = LevelMechanicsResolver.GetMechanics(level);

        Assert.Equal(
            "mystery_block mystery_box block_box portal locker_Ice different_form box_rope phantom_box field_blocks bomb generator "
                + "conveyor_slot figure_generator spring_figure key_and_lock half_locker figure_paint flipping_box linked_lid sliding_doors "
                + "curtain locked_slot plague_figure",
            string.Join(' ', mechanics)
        );

        foreach (var bomb in level.GetFeatures<BombColorModel>())
            level.RemoveFeature(bomb);
        Assert.DoesNotContain("bomb", mechanics);
    }

    [Fact]
    public void The_next_level_is_built_into_the_same_model()
    {
        var level = TestLevel.Load(LevelData.Parse(TestData.Read("060.json")));
        var next = LevelData.Parse(TestData.Read("first.json"));

        level.Reset();
        level.SetData(next);
        level.Initialize();

        Assert.Equal((4, 20, 12), (level.AllContainers.Count, level.Conveyor.Loop.Count, level.Conveyor.Slots.Count));
        Assert.Equal(4, level.Conveyor.Loop.SelectMany(segment => level.GetWatchers(segment.ID)).Distinct().Count());
    }

    [Fact]
    public void Each_slot_alternates_between_the_paths_of_a_fork()
    {
        var (from, left, right) = (Segment(1), Segment(2), Segment(3));
        var branch = Segment(4);
        branch.Paths.AddRange([new(branch, from, left, default), new(branch, from, right, default)]);
        var switcher = new PathSwitcherModel(5, branch);

        int Next(int rider) => switcher.GetNextPath(from.ID, rider)!.OutputModel.ID;

        Assert.Equal([2, 3, 2, 2, 3], [Next(1), Next(1), Next(7), Next(1), Next(7)]);
    }

    static ConveyorSegmentModel Segment(int id) => new(new() { ID = id });
}

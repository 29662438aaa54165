/*
 * Checks how towers, figure generators, container generators and pictures react to taps. Each test
 * describes a level with the FieldBuilder, starts a TestSession on its data and taps cells through
 * Take, which also waits for the animations to end. The outcome is then read as a string from
 * Describe, where "_" is an empty cell and "-" a blocked block, or from the models and views
 * themselves. The level has to be complete before the session is created from its data.
 */
using System.Numerics;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.FigureGenerators;
using Kernel.Mechanics.PictureBoxes;
using Kernel.Mechanics.Towers;
using Kernel.Session;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.Mechanics;

public sealed class FieldMechanicsTests
{
    static readonly Vector2 Place = new(3, -5);

    /// <summary>
    /// xUnit creates the class anew for each test case, so each one starts with an empty level.
    /// </summary>
    readonly FieldBuilder _level = new();

    [Fact]
    public void A_tower_cell_is_free_once_everything_above_it_has_gone()
    {
        // No block in the tower has colour 9, so taken blocks find no home and only the tower's
        // own rules show.
        _level.Container("9");
        _level.Tower(Place, "1 2 3", "4 5");
        using var session = new TestSession(_level.Data).BeginStill();
        // The first string is the bottom layer: 4 and 5 lie over 1, 2 and 3.
        Assert.Equal("1- 2- 3- 4 5", session.Describe<TowerSlotModel>());
        Assert.False(session.Get<TapHandler>().CanTap(session.Level.GetObjects<TowerSlotModel>()[0]));

        session.Take<TowerSlotModel>(3);
        // The 4 covered only 1 and 2 between them; the 2 stays blocked because the 5 lies on it as
        // well.
        Assert.Equal("1 2- 3- _ 5", session.Describe<TowerSlotModel>());
        session.Take<TowerSlotModel>(4);
        Assert.Equal("1 2 3 _ _", session.Describe<TowerSlotModel>());
    }

    [Fact]
    public void A_tower_gives_only_as_many_blocks_as_the_conveyor_takes()
    {
        // The container has room for all five blocks, so only the two slots can limit the tap: 5 -
        // 2 = 3 stay in the tower.
        _level.Data.AmountSlots = 2;
        _level.Container("1 1 1 1 1");
        _level.Tower(Place, "1 1 1 1 1");
        using var session = new TestSession(_level.Data).BeginStill();

        session.Take<TowerSlotModel>(0);

        Assert.Equal(3, session.Level.GetObjects<TowerModel>()[0].Slots.Count);
        Assert.Equal(3, session.Get<ViewManager>().Views.OfType<TowerSlotView>().Count());
    }

    /// <summary>
    /// Rows move towards their first cell, the only one open to taps when one column is active. In
    /// the first case both leading 1s go as a group; the second row closes its gap too, turning "1
    /// 5 _ 6" into "5 6- _ _", and the third does not move. In the second case only the two 1s in
    /// the active columns go. In the last, 2 and 3 leave by themselves on reaching the front, and 4
    /// follows.
    /// </summary>
    [Theory]
    [InlineData("rows close up in order", "1 2 3 4/1 5 _ 6/7 1 1 1", 1, "2 3- 4- _ 5 6- _ _ 7 1- 1- 1-")]
    [InlineData("a group stops at the preview column", "1 1 1 2", 2, "1 2 _ _")]
    [InlineData("a box beside the tap opens before it moves up", "1 2b 3b", 1, "2 3b- _")]
    [InlineData("springs jump as they reach the front", "1 2s 3s 4", 1, "4 _ _ _")]
    public void A_figure_generator_after_a_tap(string what, string rows, int activeColumns, string expected)
    {
        _level.Container("9");
        _level.FigureGenerator(Place, rows, activeColumns);
        using var session = new TestSession(_level.Data).BeginStill();
        var views = session.Get<ViewManager>();

        session.Take<FigGeneratorSlotModel>(0);

        // The case's name is on both sides only to appear in the failure message.
        Assert.Equal((what, expected), (what, session.Describe<FigGeneratorSlotModel>()));
        // Moving the models is not enough: each block's object must hang under its new cell and be
        // active only if that cell is visible.
        Assert.All(session.Level.GetObjects<FigGeneratorSlotModel>().Where(slot => !slot.IsEmpty), slot =>
        {
            var block = views.FindView<GraphObjectView>(slot.Block)!.Object;
            Assert.Same(views.FindView<GraphObjectView>(slot)!.Object, block.Parent);
            Assert.Equal(slot.OwnerModel.IsVisibleSlot(slot), block.IsActive);
        });
    }

    /// <summary>
    /// Three cells in a row and three in a column end up at the same distance, 2.375, because the
    /// column is turned by 90 degrees.
    /// </summary>
    [Theory]
    [InlineData(Direction.Right, "0:1 0:1 0:1", 0, 2.375f, 0)]
    [InlineData(Direction.Right, "0:1/0:1/0:1", 90, 2.375f, 0)]
    [InlineData(Direction.Top, "0:1 0:1 0:1", 90, 0, 2.375f)]
    [InlineData(Direction.Bottom, "0:1 0:1/0:1 0:1", 0, 0, -2.05f)]
    public void A_container_spawns_with_its_long_side_pointing_away(
        Direction side,
        string cells,
        float rotation,
        float x,
        float y
    )
    {
        // Two equal containers are queued: the first spawns and the second stays in the generator,
        // hence false and then true below.
        _level.Generator(Vector2.Zero, [side], cells, cells);
        using var session = new TestSession(_level.Data).BeginStill();

        var containers = session.Level.AllContainers;

        Assert.Equal([false, true], containers.Select(container => container.IsGenerator));
        Assert.Equal(rotation, containers[0].Rotation);
        Assert.Equal(0, Vector3.Distance(new(x, y, 0), containers[0].Position), 0.001f);
    }

    [Theory]
    [InlineData("1")]
    [InlineData("1s", "2")]
    public void A_generator_spawns_when_the_tower_on_its_area_has_gone(params string[] layers)
    {
        var tower = _level.Tower(Place, layers);
        _level.Generator(new(1, -5), [Direction.Right], "9:1").SpawnAreas[0].OverlappedIds.Add(tower.ID);
        using var session = new TestSession(_level.Data).BeginStill();
        Assert.True(session.Level.AllContainers[0].IsGenerator);

        // Each layer has one cell, so the last index is the top one. In the second case taking the
        // 2 frees the spring, which leaves by itself, so one tap clears the whole tower.
        session.Take<TowerSlotModel>(layers.Length - 1);

        Assert.False(session.Level.AllContainers[0].IsGenerator);
    }

    [Fact]
    public void A_spawned_container_locks_what_lies_below_it()
    {
        using var session = new TestSession(FieldLevels.Create("generator over a container")).BeginStill();

        Assert.StartsWith("3- 2- 2- 2-", session.Describe<ContainerSlotModel>());
    }

    [Fact]
    public void A_tap_on_a_picture_takes_misplaced_blocks_across_corners_only()
    {
        _level.Picture("0:1 1:1 1:0/1:0 0:1 1:1");
        using var session = new TestSession(_level.Data).BeginStill();

        // Cell 1 holds a 1 on a cell of colour 1, so it is in place and the tap is refused.
        Assert.False(session.Get<TapHandler>().Tap(session.Level.GetObjects<PictureSlotModel>()[1], default));
        // Cell 4 touches cell 0 only at a corner and goes with it. The 1s in cells 1 and 5 stay
        // because they are in place.
        session.Take<PictureSlotModel>(0);

        Assert.Equal("_ 1 0 0 _ 1", session.Describe<PictureSlotModel>());
    }
}

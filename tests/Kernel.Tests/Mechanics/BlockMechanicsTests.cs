/*
 * Checks how block mechanics act on each other in whole sessions: boxes, plague, springs,
 * painters, towers, forks, reward boxes and currency. Each test describes a field through _level,
 * opens a TestSession on its Data, taps cells or plays to the end, and then reads the features
 * left in the level. The level must be complete before the session is created; features that need
 * a loaded level are added through Progression.OnLoaded. xUnit makes a new instance for each test
 * case, so no field carries over.
 */
using System.Numerics;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.CoreCurrencies;
using Kernel.Mechanics.Painters;
using Kernel.Mechanics.PlagueFigures;
using Kernel.Mechanics.RewardBoxes;
using Kernel.Mechanics.Towers;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.Mechanics;

public sealed class BlockMechanicsTests
{
    readonly FieldBuilder _level = new();

    /// <summary>
    /// Each case gives the cells before and after one tap on cell 0, where "_" is an emptied cell.
    /// In the first, blocks 2 and 3 share an edge with the tapped cell and lose their box, while 4
    /// touches only its corner and keeps the "b". Blocks are numbered 1 to 4 and cells 9, so no
    /// block starts out in a cell of its own number.
    /// </summary>
    [Theory]
    [InlineData("a tap opens boxes beside it, not diagonal ones", "9:1 9:2b/9:3b 9:4b", "_ 2 3 4b")]
    [InlineData("a box under plague stays closed while the plague is destroyed", "9:1 9:2bp", "_ 2")]
    [InlineData("a hidden box opens into a hidden block", "9:1 9:2hb", "_ ?")]
    [InlineData("a freed spring jumps and opens the next box", "9:1 9:2sb 9:3b 9:4b", "_ _ 3 4b")]
    [InlineData("a spring jumps after the first move", "9:1 9:2 9:3s", "_ 2 _")]
    [InlineData("a spring destroys the plague next to it", "9:1 9 9:3s 9:4p", "_ _ _ 4")]
    [InlineData("a spring under destroyed plague jumps", "9:1 9:2sp", "_ _")]
    [InlineData("plague grows once per tap", "9:1 9 9:2p 9:2 9:2 9:2", "_ _ 2p 2p 2 2")]
    [InlineData("plague leaves the last free block", "9:1 9 9:2p 9:2", "_ _ 2p 2")]
    [InlineData("a damaged group does not grow", "9:1 9:2p 9:2p 9:2 9:2", "_ 2 2p 2 2")]
    [InlineData("plague never covers a bomb", "9:1 9 9:2p 9:2! 9:2 9:2", "_ _ 2p 2 2 2")]
    public void After_tapping_the_first_cell(string what, string cells, string expected)
    {
        _level.Container(cells);
        using var session = new TestSession(_level.Data).BeginStill();

        session.Take<ContainerSlotModel>(0);

        // The scenario name stands on both sides so that a failed comparison shows which case it
        // was. Only the first tokens, one per container cell, are compared.
        Assert.Equal(
            (what, expected),
            (
                what,
                string.Join(' ', session.Describe<ContainerSlotModel>().Split(' ').Take(_level.Data.CellSlots.Count))
            )
        );
    }

    [Fact]
    public void Plague_grows_the_same_way_for_the_same_seed_only()
    {
        // The tapped cells 0, 5 and 10 form the first column. The empty second column keeps the
        // taps away from the plague in cell 8, so they let it grow instead of damaging it.
        _level.Container("9:1 9 9:2 9:2 9:2/9:3 9 9:2 9:2p 9:2/9:4 9 9:2 9:2 9:2");

        Assert.Equal(Play(seed: 1), Play(seed: 1));
        // Different seeds may agree by chance, so four runs only have to show more than one
        // outcome.
        Assert.True(Enumerable.Range(1, 4).Select(Play).Distinct().Count() > 1);

        string Play(int seed)
        {
            // Every run gets the level as text, so no run can change the data objects that the
            // next one starts from.
            using var session = new TestSession(_level.Data.ToText(), seed: seed).BeginStill();
            foreach (var cell in new[] { 0, 5, 10 })
                session.Take<ContainerSlotModel>(cell);
            return session.Describe<ContainerSlotModel>();
        }
    }

    [Fact]
    public void Plague_on_a_tower_waits_one_tap_after_it_is_uncovered()
    {
        _level.Container("9:1 9:2 9:3");
        // The "5" is slot 5, after the five slots of the first string, and has to go before the
        // plague among them is uncovered.
        _level.Tower(new(3, -5), "4 4 4p 4 4", "5");
        using var session = new TestSession(_level.Data).BeginStill();

        // The tap that uncovers the plague must not make it grow, so there is still one figure;
        // the next tap, in a different holder, brings the second.
        session.Take<TowerSlotModel>(5);
        Assert.Single(session.Level.GetFeatures<PlagueFigureModel>());
        session.Take<ContainerSlotModel>(0);
        Assert.Equal(2, session.Level.GetFeatures<PlagueFigureModel>().Length);
    }

    [Fact]
    public void A_painter_gives_its_colors_in_order_until_it_has_none()
    {
        // One tap sends out three hidden blocks, but the painter has two colors. They are used in
        // the order given, and the third block keeps the -1 of an unpainted one.
        _level.Container("9:1h 9:1h 9:1h");
        _level.Painter(17, 3, 1);
        using var session = new TestSession(_level.Data).Begin();

        session.Take<ContainerSlotModel>(0);
        session.Host.Step(600);

        Assert.Equal([3, 1, -1], session.Level.GetFeatures<BlockHiddenModel>().Select(block => block.Color));
    }

    [Fact]
    public void A_full_conveyor_ends_the_level_only_once_its_gray_blocks_are_painted()
    {
        _level.Container("9:1h 9:1h 9:1h");
        _level.Painter(17, 3, 3);
        // With two slots for three blocks the conveyor fills up. The loss may come only after both
        // blocks on it have turned 3, while the third is still at -1.
        _level.Data.AmountSlots = 2;
        using var session = new TestSession(_level.Data).Begin();

        session.Take<ContainerSlotModel>(0);
        session.Host.Until(() => session.Level.Locked == LockedValue.LoseHard, frames: 3000);

        Assert.Equal([3, 3, -1], session.Level.GetFeatures<BlockHiddenModel>().Select(block => block.Color));
    }

    [Fact]
    public void The_loss_test_counts_on_a_second_painter_once_the_first_is_empty()
    {
        using var session = new TestSession(FieldLevels.Create("two painters and a lever")).Begin();
        var states = new List<LockedValue>();
        // Every change of the lock is recorded, so a loss announced on the way would fail the test
        // even if the level were won later.
        session.Level.OnLockedChanged += () => states.Add(session.Level.Locked);

        session.PlayToEnd();

        Assert.Equal([LockedValue.Win], states);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_rider_alternates_at_a_fork_in_either_direction(bool flipped)
    {
        var branch = _level.Fork()[1];
        _level.Container("0:1 1:0");
        _level.Data.ReverseDirection = flipped;
        using var session = new TestSession(_level.Data).BeginStill();
        var visits = "";

        for (var step = 0; step < 4 * session.Level.Conveyor.Loop.Count; step++)
        {
            // The first tick is half as long as the others, so each sample falls midway between
            // whole steps: 0.5, 1.5, 2.5 and so on.
            session.Motor.Tick(step == 0 ? 0.5f : 1);
            var id = session.Level.Conveyor.Slots[0].OwnerID;
            // Only the branch and segment 6 leave a letter. "ABAB" therefore means that slot 0
            // came to the fork four times, took segment 6 first and switched every time. A slot
            // seen twice on one segment would double a letter.
            visits +=
                id == branch.ID ? "B"
                : id == _level.Segments[6].ID ? "A"
                : "";
        }

        Assert.Equal("ABAB", visits);
    }

    [Fact]
    public void A_reward_box_reports_once_where_its_container_was()
    {
        var container = _level.Container("0:1 1:0");
        var listener = new Listener();
        // The box needs an ID from the loaded level, so it is added in OnLoaded and not to the
        // data.
        using var session = new TestSession(_level.Data, session =>
            session.Progression.OnLoaded = level =>
                level.AddFeature(new RewardBoxFeatureModel(level.GetNextInstanceId(), container.ID, listener))
        ).Begin();

        session.PlayToEnd();
        // Winning alone must not report the reward; the report comes while the session settles,
        // and exactly once.
        Assert.Empty(listener);
        session.Settle();

        Assert.Equal(container.Position, Assert.Single(listener));
    }

    [Fact]
    public void Currency_is_collected_by_taps_and_springs_and_skips_no_cell_at_the_start()
    {
        _level.Container("9:1 9:2 9:3s");
        using var session = new TestSession(_level.Data, session => session.Progression.OnLoaded = level =>
            {
                // Prepend puts the first conveyor slot ahead of the cells, so there are four
                // pieces: one on the slot and one on each of the three cells.
                foreach (var owner in _level.Data.CellSlots.Select(slot => slot.ID).Prepend(level.Conveyor.Slots[0].ID))
                    level.AddFeature(new CoreCurrencyFeatureModel(level.GetNextInstanceId(), owner, 5));
            }).BeginStill();
        var views = session.Get<ViewManager>();
        // Each piece's view must hang under the view of the object that owns the piece.
        Assert.All(session.Level.GetFeatures<CoreCurrencyFeatureModel>(), piece =>
            Assert.Equal(
                piece.OwnerID,
                views.FindView<GraphObjectView>(piece)!.Object.Parent!.Get<GraphObjectView>()!.ModelID
            )
        );

        session.Take<ContainerSlotModel>(0);

        // The tap collects from cell 0 and the jumping spring from cell 2. The pieces on the
        // conveyor slot and on cell 1 remain, along with their two views.
        Assert.Equal(
            [session.Level.Conveyor.Slots[0].ID, _level.Data.CellSlots[1].ID],
            session.Level.GetFeatures<CoreCurrencyFeatureModel>().Select(piece => piece.OwnerID)
        );
        Assert.Equal(2, views.Views.OfType<CoreCurrencyFeatureView>().Count());
    }

    /// <summary>
    /// Being a list, the listener can be passed straight to Assert.Empty and Assert.Single.
    /// </summary>
    sealed class Listener : List<Vector3>, IRewardBoxListener
    {
        public void OnRewardPicked(Vector3 position) => Add(position);
    }
}

using Kernel.Boosters;
using Kernel.Level;
using Kernel.Processes;
using Kernel.Session;
using Kernel.Tests.Level;
using Kernel.View;

namespace Kernel.Tests.Session;

public sealed class GameplayManagerTests
{
    readonly TestLevel _level = new(slots: 4);

    [Fact]
    public void A_level_is_won_by_tapping()
    {
        var container = _level.Container("0:1 1:0");
        using var session = new TestSession(_level.Data).Begin();

        foreach (var cell in _level.Data.CellSlots)
            Assert.True(session.Tap(cell.ID));
        session.Host.Until(() => session.Level.Locked == LockedValue.Win);

        Assert.Equal("gone", session.Cells(container));
        Assert.Equal(2, session.Level.UserInteraction);
        session.Host.Until(() => session.Graph.Describe() == "");
        Assert.DoesNotContain(session.Host.FindAll<ContainerView>(), view => !view.Model.IsStorage);
    }

    [Fact]
    public void A_jam_ends_the_level_but_queued_blocks_still_unload()
    {
        // Two of the five blocks fit on the conveyor, and the container accepts neither.
        var container = _level.Container("0:1 0:1 0:2 0:2 0:2");
        _level.Data.AmountSlots = 2;
        using var session = new TestSession(_level.Data).Begin();

        Assert.True(session.Tap(_level.Data.CellSlots[0].ID));
        session.Host.Until(() => session.Level.Locked == LockedValue.LoseHard);

        Assert.False(session.Tap(_level.Data.CellSlots[3].ID));
        session.Host.Until(() => session.Level.Conveyor.Slots.TrueForAll(slot => !slot.IsEmpty));
        Assert.Equal("_ _ 2 2 2", session.Cells(container));

        // A booster without effect leaves the level locked.
        Assert.False(session.Get<GameplayManager>().Process(new UselessHelper()));
        Assert.True(session.Level is { Locked: LockedValue.LoseHard, IsBlockedUserInput: true });
    }

    [Fact]
    public void A_soft_loss_still_accepts_moves()
    {
        _level.Container("0:1 0:0");
        _level.Container("2:2 2:1");
        using var session = new TestSession(_level.Data).Begin();
        var states = new List<LockedValue>();
        session.Level.OnLockedChanged += () => states.Add(session.Level.Locked);

        foreach (var cell in new[] { 0, 3 })
        {
            session.Host.Until(() => session.Tap(_level.Data.CellSlots[cell].ID));
            session.Host.Until(() => session.Graph.Describe() == "");
        }

        Assert.Equal([LockedValue.LoseSoft, LockedValue.None, LockedValue.LoseSoft], states);
    }

    [Fact]
    public void Removing_a_container_unlocks_what_it_covered()
    {
        var below = _level.Container("1:0 1:1");
        var above = _level.Container("0");
        above.CoveredIds.Add(below.ID);
        above.Position = below.Position with { Z = -1 };
        _level.Container("0:1 1:0");
        using var session = new TestSession(_level.Data).Begin();

        Assert.False(session.Tap(_level.Data.CellSlots[0].ID));
        session.Host.Until(() => session.Tap(_level.Data.CellSlots[4].ID));
        session.Host.Until(() => session.Cells(above) == "gone");

        Assert.All(session.Level.GetFeatures<ISlotFeature>(), feature => Assert.False(feature.IsBlocked));
        session.Host.Until(() => session.Tap(_level.Data.CellSlots[0].ID));
    }

    [Fact]
    public void Once_nothing_can_go_wrong_the_rest_runs_by_itself()
    {
        _level.Container("0:1 1:0");
        using var session = new TestSession(_level.Data).Begin();

        session.Tap(_level.Data.CellSlots[0].ID);
        Assert.False(session.Level.FastMode);
        session.Tap(_level.Data.CellSlots[1].ID);

        Assert.True(session.Level.FastMode);
        session.Host.Step();
        Assert.Equal(
            GameSpeedManager.FAST_MODE_SPEED * _level.Data.ConveyorSpeed,
            session.Get<GameplayTimeManager>().LastModifier
        );
    }

    [Fact]
    public void The_next_level_takes_the_place_of_the_last()
    {
        _level.Container("0:1 1:0");
        using var session = new TestSession(_level.Data).Begin();
        session.Tap(_level.Data.CellSlots[0].ID);
        session.Host.Step(3);
        var gameplay = session.Get<GameplayManager>();

        session.Host.Until(gameplay.OnSeamlessTransitionStart(new(0, GameParams.SEAMLESS_TRANSITION_SOURCE)));
        Assert.False(session.Tap(_level.Data.CellSlots[0].ID));
        session.Host.Until(gameplay.OnSeamlessTransitionEnd(session.Level.GameParams!));
        session.DispatchReady();
        session.Begin();

        foreach (var cell in _level.Data.CellSlots)
            Assert.True(session.Tap(cell.ID));
        session.Host.Until(() => session.Level.Locked == LockedValue.Win);
    }

    [Theory]
    [InlineData(1, false, 0)]
    [InlineData(2, false, 5)]
    [InlineData(4, true, 10)]
    public void A_level_played_again_looks_different_but_always_the_same(int wins, bool isMirrored, int shift)
    {
        _level.Container("0:1 1:0");

        for (var attempt = 0; attempt < 2; attempt++)
        {
            using var session = new TestSession(_level.Data, session =>
            {
                session.Progression.GlobalLevelID = wins;
                session.Progression.IsLooping = true;
            });

            Assert.Equal(shift, session.Level.ShiftColor);
            Assert.Equal(isMirrored, session.Level.AllContainers[0].Position.X < 0);
        }
    }

    sealed class UselessHelper() : HelperObjectModel(LevelObjectType.Storages);
}

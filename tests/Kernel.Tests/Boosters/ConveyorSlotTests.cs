using Kernel.Boosters;
using Kernel.Level;
using Kernel.Session;
using Kernel.Tests.Mechanics;
using Kernel.Tests.Session;

namespace Kernel.Tests.Boosters;

public class ConveyorSlotTests
{
    [Theory]
    [InlineData("tower", false)]
    [InlineData("tower", true)]
    [InlineData("fork", false)]
    [InlineData("fork", true)]
    public void The_longer_conveyor_is_evenly_spaced_and_runs_again(string name, bool isReversed)
    {
        var data = FieldLevels.Create(name);
        data.ReverseDirection = isReversed;
        using var session = new TestSession(data).Begin();
        session.Host.Step(700);

        foreach (var slots in (int[])[19, 22])
        {
            Assert.True(session.Use(Booster.MoreBelt));
            Assert.True(session.Motor.IsHardStopped);
            session.Host.Until(() => !session.Motor.IsActive && session.Graph.Describe() == "");

            var conveyor = session.Level.Conveyor;
            var places = conveyor
                .Slots.Select(slot =>
                    (conveyor.GetSegmentIndex(slot.Path.Current) + slot.Progress) % conveyor.FullConveyorLength
                )
                .Order()
                .ToList();
            Assert.Equal((slots, slots, slots / 2), (session.Level.AmountSlots, places.Count, conveyor.Arrows.Count));
            Assert.All(places.Zip(places.Skip(1)), pair =>
                Assert.Equal(conveyor.FullConveyorLength / slots, pair.Second - pair.First, 0.02f)
            );
        }
        session.PlayToEnd();
        Assert.Equal(LockedValue.Win, session.Level.Locked);
    }

    [Fact]
    public void New_slots_have_buttons_if_all_others_do()
    {
        using var session = new TestSession(ContainerLevels.Create("door")).Begin();

        session.Use(Booster.MoreBelt);

        Assert.Equal(19, session.Level.Conveyor.Slots.Count(slot => slot.HasButton));
    }

    [Fact]
    public void The_conveyor_starts_again_if_the_animations_are_cut_short()
    {
        using var session = new TestSession(FieldLevels.Create("tower")).Begin();
        session.Use(Booster.MoreBelt);
        session.Host.Step(40);

        session.Graph.ClearGraph();

        session.Host.Until(() => !session.Motor.IsActive);
    }

    [Fact]
    public void A_booster_that_adds_no_slot_is_refused()
    {
        using var session = new TestSession(FieldLevels.Create("tower")).Begin();

        Assert.False(
            session
                .Get<IFeatureProcessor>()
                .Process(new ConveyorSlotHelperModel(new() { HelperParams = new ConveyorSlotHelperParams() }))
        );
        Assert.False(session.Motor.IsHardStopped);
    }
}

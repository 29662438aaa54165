using Kernel.Art;
using Kernel.Tests.Mechanics;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.Boosters;

public class StorageTests
{
    [Theory]
    [InlineData("3121", "1123", "")]
    [InlineData("0003", "03", "0 0")]
    [InlineData("44332211", "223344", "1 1")]
    [InlineData("00", "", "0 0")]
    public void Up_to_six_blocks_that_no_slot_waits_for_are_stored_by_color(string carried, string stored, string left)
    {
        using var session = Start();
        session.Carry(carried);

        Assert.Equal(stored != "", session.Use(Booster.Storage));
        session.Settle();

        Assert.Equal((stored, left), (session.Stored, session.Moving));
        session.AssertViewsInPlace();
    }

    [Fact]
    public void Free_slots_are_filled_before_another_container_opens_and_a_full_storage_refuses()
    {
        using var session = Start();
        foreach (var carried in (string[])["1111", "222222", "333333", "4444"])
        {
            session.Carry(carried);
            Assert.True(session.Use(Booster.Storage));
            session.Settle();
        }

        Assert.Equal(("111122/222233/333344", "4 4"), (session.Stored, session.Moving));
        Assert.False(session.Use(Booster.Storage));
    }

    [Theory]
    [InlineData("911111/2", "211111")]
    [InlineData("91111/222", "1111/222")]
    [InlineData("91111/22/3", "211112/3")]
    [InlineData("9/22", "22")]
    public void A_tap_tidies_the_storage_and_closes_empty_containers(string before, string after)
    {
        using var session = Start(fog: true);
        var storage = session.Level.StorageContainerModel;
        foreach (var colors in before.Split('/'))
        {
            storage.TryGetStorageContainer(out var container);
            storage.Use(container!);
            foreach (var (slot, color) in container!.Slots.Zip(colors))
                session.Give(slot, color - '0');
        }

        Assert.True(session.Tap(storage.Storage[0].Slots[0].ID));
        session.Settle();

        Assert.Equal(after, session.Stored);
        session.AssertViewsInPlace();
    }

    [Fact]
    public void A_stored_block_looks_as_clickable_as_one_in_a_container()
    {
        using var session = Start();
        var storage = session.Level.StorageContainerModel;
        storage.TryGetStorageContainer(out var container);
        storage.Use(container!);
        session.Give(container!.Slots[0], 1);
        Assert.Equal(
            BlockFit.Loose,
            session.Get<ViewManager>().FindView<BlockColorView>(container.Slots[0].Block!)!.Fit
        );
    }

    static TestSession Start(bool fog = false)
    {
        var level = new FieldBuilder { Data = { AmountSlots = 6 } };
        var container = level.Container("0 0");
        if (fog)
        {
            container.Position = container.Position with { Z = -1 };
            level.Data.VisibleLayers = 1;
        }
        return new TestSession(level.Data).BeginStill();
    }
}

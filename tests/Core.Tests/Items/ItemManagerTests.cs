/*
 * Checks transactions, balances, storage, analytics and debug controls of the item manager. Each
 * test starts from a fresh ItemGame with 100 coins and 5 hearts, applies packs and then compares
 * the balances, the recorded events or the saved JSON. The expected numbers all build on those
 * starting amounts.
 */
using Xunit;
using static Core.Tests.Items.ItemGame;

namespace Core.Tests.Items;

public sealed class ItemManagerTests : IDisposable
{
    readonly ItemGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_transaction_is_atomic()
    {
        // The hearts alone could be paid, but 101 coins exceed the 100 owned, so neither pack is
        // applied. In the next line the unknown item likewise stops the coin.
        Assert.False(_game.Apply(new ConsumablePack(Hearts, -1), new ConsumablePack(Coins, -101)));
        Assert.False(_game.Apply(new ConsumablePack(Coins, 1), new ConsumablePack(new ItemReference("unknown"), 1)));
        // A zero amount is accepted but changes nothing and raises no event, not even for
        // completion.
        Assert.True(_game.Apply(new ConsumablePack(Coins, 0)));
        Assert.Empty(_game.ItemListener.Events);

        // Spending down to exactly zero is allowed, the empty transient pack leaves no trace, and
        // a granted heart may exceed the recharge maximum of 5.
        Assert.True(
            _game.Apply(new ConsumablePack(Coins, -100), new TransientPack(Hearts, 0), new ConsumablePack(Hearts, 1))
        );
        Assert.Equal(["Coins:100 > Coins:0", "Hearts:5 > Hearts:6", "test"], _game.ItemListener.Events);
    }

    [Fact]
    public void A_missing_pack_is_refused_and_a_missing_provider_ignored()
    {
        _game.Items.Register((IItemProvider?)null);
        _game.Items.Unregister(null);
        Assert.False(_game.Items.Has((IPack?)null));
        Assert.False(_game.Items.Apply(new(TransactionType.Game, (IPack)null!, "test")));
    }

    [Fact]
    public void A_nested_transaction_completes_before_the_outer_one()
    {
        // The answer runs once, on the first change, when coins drop to 90. Its transaction lifts
        // them to 91 and completes before the outer one goes on to the hearts.
        _game.ItemListener.Answer = _ =>
            _game.Items.Apply(new(TransactionType.Game, new ConsumablePack(Coins, 1), "answer"));
        _game.Apply(new ConsumablePack(Coins, -10), new ConsumablePack(Hearts, 1));
        Assert.Equal(
            ["Coins:100 > Coins:90", "Coins:90 > Coins:91", "answer", "Hearts:5 > Hearts:6", "test"],
            _game.ItemListener.Events
        );
    }

    [Fact]
    public void Unlimited_time_extends_from_its_end()
    {
        _game.Apply(new UnlimitedPack(Coins, 100));
        _game.Apply(new UnlimitedPack(Coins, 600));
        // The second pack is added to the end of the first: 100 + 600 = 700 seconds.
        Assert.Equal(700, _game.Items.Get<UnlimitedPack>(Coins).Period);
        Assert.True(_game.Items.Has(new UnlimitedPack(Coins, 700)));

        // 1000 seconds outlast the 700, so the next pack counts from now and yields its plain 600,
        // with nothing deducted for the gap.
        _game.Pass(1000);
        _game.Apply(new UnlimitedPack(Coins, 600));
        Assert.Equal(600, _game.Items.Get<UnlimitedPack>(Coins).Period);
    }

    [Fact]
    public void Permanent_flags_accumulate()
    {
        _game.Apply(new PermanentPack(Hat, PermanentStatus.Acquired));
        _game.Apply(new PermanentPack(Hat, PermanentStatus.Obtained));
        // The second pack adds its flag to the first one instead of replacing it, and Has asks
        // only for the flags given.
        Assert.Equal(PermanentStatus.Acquired | PermanentStatus.Obtained, _game.Items.Get<PermanentPack>(Hat).Status);
        Assert.True(_game.Items.Has(new PermanentPack(Hat, PermanentStatus.Acquired)));
    }

    [Fact]
    public void An_item_belongs_to_its_first_provider()
    {
        var wardrobe = _game.Items.Providers.OfType<Wardrobe>().Single();
        // Wardrobe lists coins too, but the configured provider had them first. Removing Wardrobe
        // therefore takes only the hat away.
        _game.Items.Unregister(wardrobe);
        Assert.Equal((true, false), (_game.Items.IsRegistered(Coins), _game.Items.IsRegistered(Hat)));
    }

    [Fact]
    public void Balances_are_kept_in_their_stored_form_and_have_a_backup()
    {
        _game.Apply(new PermanentPack(Hat, PermanentStatus.Acquired), new UnlimitedPack(Coins, 60));
        // Unlimited time is stored as the Unix second at which it ends, not as a duration.
        var end = new DateTimeOffset(_game.Device.Clock.UtcNow).ToUnixTimeSeconds() + 60;
        // The line breaks only keep the literal readable and are removed before comparing. The
        // property order and the numeric status are part of the saved format, so changing them
        // breaks this test.
        Assert.Equal(
            $$"""
            {"__type":"ItemProfile","Consumables":[{"Reference":"coins-guid","Amount":100},{"Reference":"hearts-guid","Amount":5}],
            "Transient":[],"Unlimited":[{"Reference":"coins-guid","Timestamp":{{end}}}],
            "Permanent":[{"Reference":"hat-guid","Status":6}]}
            """.Replace("\n", ""),
            _game.Saved("ItemProfile").ToString(Newtonsoft.Json.Formatting.None)
        );

        // The host is closed first so that its data is written and the file is no longer in use.
        // The restart then finds no profile and must recover the balances from the backup.
        _game.Host.Dispose();
        File.Delete(Path.Combine(_game.Device.Platform.DataFolder, Profile.FILE_NAME));
        _game.Start("[Backup] restored");
        Assert.Equal(
            (100, true),
            (_game.Count(Coins), _game.Items.Has(new PermanentPack(Hat, PermanentStatus.Acquired)))
        );
    }

    [Fact]
    public void Analytics_receives_every_tracked_pack()
    {
        // Only two lines result from three packs, because Wardrobe declares the hat untracked.
        // Spending is reported as a positive amount under its own event name.
        _game.Apply(
            new ConsumablePack(Coins, -5),
            new PermanentPack(Hat, PermanentStatus.Acquired),
            new UnlimitedPack(Hearts, 60)
        );
        Assert.Equal(
            [
                "consumable_item_spend: type=Game, item=coins-guid, item_name=Coins, amount=5, source=test",
                "unlimited: type=Game, item=hearts-guid, item_name=Hearts, period=60, source=test",
            ],
            _game.Reports.Lines[^2..]
        );
        Assert.Equal(
            "consumable_item_hoard: type=Free, item=coins-guid, item_name=Coins, amount=100, source=initial",
            _game.Reports.Lines[0]
        );

        var lines = _game.Reports.Lines.Count;
        // A Void transaction changes the balance without a report line, yet the global coin figure
        // follows: 100 - 5 + 1 = 96.
        _game.Items.Apply(new(TransactionType.Void, new ConsumablePack(Coins, 1), "books"));
        Assert.Equal((lines, 96), (_game.Reports.Lines.Count, _game.Reports.Parameters["global_hard"]));
    }

    [Fact]
    public void Debug_controls_set_balances()
    {
        var section = Assert.Single(_game.Items.Cheats);
        var choice = (CheatItem.Dropdown)section.Cheats[0];
        var shown = (CheatItem.Container)section.Cheats[1];
        Assert.Equal(("Wardrobe", 2), (choice.Value, Rows().Count));

        // In the hat's row the first control sets the acquired flag and the third applies the row.
        // Without the third, the balance would stay as it was.
        var row = ((CheatItem.GroupH)Rows()[1]).Cheats;
        row[0].Execute(true);
        row[2].Execute(null);
        Assert.Equal(PermanentStatus.Acquired | PermanentStatus.Unobtained, _game.Items.Get<PermanentPack>(Hat).Status);
        row[0].Execute(false);
        row[2].Execute(null);
        Assert.False(_game.Items.Has(new PermanentPack(Hat, PermanentStatus.Acquired)));

        choice.Execute(0);
        var coins = (CheatItem.IncrementInt)Rows()[1];
        coins.Execute(70);
        Assert.Equal((70, 70), (coins.Value, _game.Count(Coins)));
        // A negative balance is refused, and the control falls back to the actual 70.
        coins.Execute(-1);
        Assert.Equal((70, 70), (coins.Value, _game.Count(Coins)));

        // Read anew on each use, since choosing another provider changes the rows shown.
        List<CheatItem> Rows() => ((CheatItem.GroupV)shown.Cheats.Single()).Cheats;
    }
}

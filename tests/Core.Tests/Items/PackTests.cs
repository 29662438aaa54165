/*
 * Checks the packs as plain values: merging, multiplying, splitting, grouping, formatting and
 * storing. No item manager takes part, and only the test for times starts a host. Most cases build
 * packs of two made-up items and compare the resulting amounts or text.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Items;

public class PackTests
{
    static readonly ItemReference Coins = new("coins"),
        Gems = new("gems");

    [Fact]
    public void Packs_of_one_item_and_kind_become_one()
    {
        // The two consumable coin packs merge to 5 - 3 = 2 and keep the place of the first. The
        // transient pack is another kind, so it stays separate despite the same item.
        IPack[] packs =
        [
            new ConsumablePack(Coins, 5),
            new ConsumablePack(Gems, 2),
            new ConsumablePack(Coins, -3),
            new TransientPack(Coins, 1),
        ];
        var merged = new Transaction(TransactionType.Game, packs, "test").Packs.Cast<CountPack>().ToList();
        Assert.Equal([(Coins, 2), (Gems, 2), (Coins, 1)], merged.Select(pack => (pack.Reference, pack.Amount)));
        Assert.IsType<TransientPack>(merged[2]);
    }

    [Fact]
    public void Boosts_merge_by_type_and_ownership_by_flag()
    {
        // Both packs boost the same item, but a capacity and an interval boost cannot be added up,
        // so the merge is refused.
        var more = new RechargedPack(Coins, RechargeType.Capacity, 1, 60);
        Assert.False(more.Merge(new RechargedPack(Coins, RechargeType.Interval, 1, 60), out _));
        // Each pack holds one positive and one negative flag. In both pairs the positive one wins,
        // whichever pack brings it.
        var owned = new PermanentPack(Coins, PermanentStatus.Acquired | PermanentStatus.Unobtained);
        Assert.True(
            owned.Merge(new PermanentPack(Coins, PermanentStatus.Unacquired | PermanentStatus.Obtained), out var both)
        );
        Assert.Equal(PermanentStatus.Acquired | PermanentStatus.Obtained, ((PermanentPack)both).Status);
    }

    /// <summary>
    /// 1.2f and 1f / 15 are slightly larger than the numbers they stand for, so a plain ceiling
    /// would give 61 and 101 instead of 60 and 100. Real fractions go towards positive infinity:
    /// 4.5 becomes 5, but -4.5 becomes -4.
    /// </summary>
    [Theory]
    [InlineData(50, 1.2f, 60)]
    [InlineData(1500, 1f / 15, 100)]
    [InlineData(5_000_001, 0.5f, 2_500_001)]
    [InlineData(3, 1.5f, 5)]
    [InlineData(-3, 1.5f, -4)]
    public void A_product_is_exact_and_rounded_up(int amount, float factor, int product) =>
        Assert.Equal(product, ((ConsumablePack)new ConsumablePack(Coins, amount).Multiply(factor)).Amount);

    [Fact]
    public void Counts_are_split_and_grouped()
    {
        IPack[] packs =
        [
            new UnlimitedPack(Gems, 60),
            new ConsumablePack(Coins, 2),
            new UnlimitedPack(Gems, 30),
            new ConsumablePack(Coins, 1),
        ];
        // Two coins split into two packs of one each. Unlimited packs pass through whole and show
        // up as 0 here.
        Assert.Equal([0, 1, 1, 0, 1], packs.Split().Select(pack => pack is CountPack count ? count.Amount : 0));
        // Grouping adds up the coins to 3 and the periods to 90. The counts come first although
        // the input starts with an unlimited pack.
        Assert.Equal(
            [3, 90],
            packs.Group().Select(pack => pack is CountPack count ? count.Amount : ((UnlimitedPack)pack).Period)
        );
    }

    /// <summary>
    /// Short forms are cut, not rounded: 1050 gives 1k, and 999,999 stays at 999.9k instead of
    /// turning into 1M. The lowest int has no positive counterpart, so it shows that the sign is
    /// handled without overflow.
    /// </summary>
    [Theory]
    [InlineData(1, Format.PrefixPlus | Format.ExcludeOne, "")]
    [InlineData(1500, Format.None, "1500")]
    [InlineData(1500, Format.PrefixPlus, "+1 500")]
    [InlineData(-123, Format.DigitGrouping, "-123")]
    [InlineData(-1234, Format.DigitGrouping, "-1 234")]
    [InlineData(1234567, Format.DigitGrouping, "1 234 567")]
    [InlineData(999, Format.ShortLiteral, "999")]
    [InlineData(1050, Format.ShortLiteral, "1k")]
    [InlineData(-1500, Format.ShortLiteral, "-1.5k")]
    [InlineData(999_999, Format.ShortLiteral, "999.9k")]
    [InlineData(1_099_000, Format.ShortLiteral, "1M")]
    [InlineData(int.MinValue, Format.ShortLiteral, "-2147.4M")]
    public void An_amount_is_shown(int amount, Format format, string text) =>
        Assert.Equal(text, new ConsumablePack(Coins, amount).Format(format));

    [Fact]
    public void A_time_is_shown_in_its_largest_units()
    {
        using var host = new HeadlessHost(CommonInstaller.Install);
        Assert.Equal("+1 h", new UnlimitedPack(Coins, 3600).Format(Format.PrefixPlus));
    }

    [Fact]
    public void Packs_are_stored_with_their_kind_first_and_numbers_for_names()
    {
        // The line breaks are removed because the text must match the serialized form exactly. The
        // kind comes first in each object, and Status and Type are numbers.
        var text = """
            [{"__type":"ConsumablePack","Reference":"coins","Amount":5},
            {"__type":"TransientPack","Reference":"coins","Amount":1},
            {"__type":"UnlimitedPack","Reference":"coins","Period":60},
            {"__type":"PermanentPack","Reference":"coins","Status":6},
            {"__type":"RechargedPack","Reference":"coins","Type":1,"Amount":2,"Period":60}]
            """.Replace("\n", "");
        var shelf = Json.Deserialize<Shelf>($$$"""{"Packs":{{{text}}}}""")!;
        Assert.Equal(5, shelf.Packs.Count);
        // Writing what was just read must give the same text, so a renamed or reordered property
        // fails here and would affect stored data.
        Assert.Equal($$$"""{"Packs":{{{text}}}}""", Json.Serialize(shelf));
    }

    sealed class Shelf
    {
        /// <summary>
        /// The list holds an interface, which the serializer cannot create by itself. The converter
        /// picks the class by "__type".
        /// </summary>
        [Newtonsoft.Json.JsonConverter(typeof(JsonConverterPolymorphicList<IPack>))]
        public List<IPack> Packs = [];
    }
}

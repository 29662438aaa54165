using Kernel.Configs;

namespace Kernel.Tests.Configs;

public class BalanceConfigTests
{
    [Theory]
    [InlineData(false, 0, 10)]
    [InlineData(false, 1, 20)]
    [InlineData(false, 2, null)]
    [InlineData(false, -1, null)]
    [InlineData(true, 5, 20)]
    public void Each_revive_has_its_price_until_they_run_out(bool isUnlimited, int revives, int? price)
    {
        var settings = new ReviveSettings { ReviveUnlimited = isUnlimited };
        settings.RevivePrices.AddRange([new() { Amount = 10 }, new() { Amount = 20 }]);

        Assert.Equal(price != null, settings.TryGetRevivePrice(revives, out var pack));
        Assert.Equal(price, pack?.Amount);
    }

    [Fact]
    public void Unlimited_revives_without_any_price_are_not_for_sale() =>
        Assert.False(new ReviveSettings { ReviveUnlimited = true }.TryGetRevivePrice(0, out _));

    [Fact]
    public void The_next_level_begins_at_once_after_those_of_a_range()
    {
        var settings = new FtueSettings { SeamlessTransitionLevels = { new RangeInt(1, 5) } };

        Assert.Equal(
            [false, true, true, false],
            new[] { 0, 1, 4, 5 }.Select(settings.ShouldContinueCoreWithoutWinScreen)
        );
    }
}

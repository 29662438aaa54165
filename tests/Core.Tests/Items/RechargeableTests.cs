/*
 * Checks how hearts refill over time, with the game open or closed, and how boosts, unlimited use,
 * profiles and experiences change that. Tests spend hearts from the initial 5, move the device
 * clock and compare the count with the remaining recharge time. By default one heart takes 1800
 * seconds and refilling stops at 5.
 */
using Engine.Testing;
using Xunit;
using static Core.Tests.Items.ItemGame;

namespace Core.Tests.Items;

public class RechargeableTests
{
    [Theory]
    [InlineData(2, 4000, 4, 1400)] // two recharged, 400 s carry over
    [InlineData(2, 1799, 2, 1)]
    [InlineData(4, 36_000, 5, -1)] // never beyond the maximum
    [InlineData(4, -36_000, 4, 1800)] // the clock was set back
    public void Hearts_recharge_while_the_game_is_closed(int hearts, double seconds, int then, long next)
    {
        using var game = new ItemGame();
        // The game starts with 5 hearts, so the difference brings the count to the wanted number.
        game.Apply(new ConsumablePack(Hearts, hearts - 5));
        // Step is zeroed so that only the explicit move below counts and the remaining seconds can
        // be compared exactly.
        game.Device.Clock.Step = 0;
        game.Device.Clock.UtcNow = game.Device.Clock.UtcNow.AddSeconds(seconds);
        // The restart on the same device makes the time pass with the game closed, and the step
        // after it gives recharging a frame to catch up.
        game.Start();
        game.Host.Step();
        Assert.Equal((then, next), (game.Count(Hearts), game.Rechargeable.GetRechargeTime(full: false)));
    }

    [Fact]
    public void Recharging_continues_after_the_clock_is_set_back()
    {
        using var game = new ItemGame();
        game.Apply(new ConsumablePack(Hearts, -3));
        // The jump back must neither add hearts nor make the player wait 100,000 seconds for the
        // clock to catch up. The next 1800 seconds bring one heart, from 2 to 3.
        game.Pass(-100_000);
        game.Pass(1800);
        Assert.Equal(3, game.Count(Hearts));
    }

    [Fact]
    public void Spending_starts_a_fresh_interval_only_from_the_maximum()
    {
        using var game = new ItemGame();
        game.Device.Clock.Step = 0;
        // Time at full hearts does not count. The first spending starts the interval, and the
        // second, 1000 seconds later, leaves it running: 1800 - 1000 = 800 to the next heart, and
        // 800 + 1800 = 2600 to a full set.
        game.Pass(1000);
        game.Apply(new ConsumablePack(Hearts, -1));
        game.Pass(1000);
        game.Apply(new ConsumablePack(Hearts, -1));
        Assert.Equal(
            (800, 2600),
            (game.Rechargeable.GetRechargeTime(full: false), game.Rechargeable.GetRechargeTime(full: true))
        );
    }

    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 2)]
    public void Unlimited_use_fills_up_if_configured(bool restore, int then)
    {
        using var game = new ItemGame(restore);
        game.Apply(new ConsumablePack(Hearts, -3));
        // Unlimited hearts lift the count from 2 to 5 at once only when Restore is set.
        game.Apply(new UnlimitedPack(Hearts, 60));
        Assert.Equal(then, game.Count(Hearts));
    }

    /// <summary>
    /// The boost raises the maximum to 7 and grants 2 hearts. On expiry those 2 are taken back, but
    /// never below the normal maximum: 9 falls to 7, while 6 falls only to 5.
    /// </summary>
    [Theory]
    [InlineData(0, 7, 5)]
    [InlineData(2, 9, 7)] // what was bought stays
    [InlineData(-1, 6, 5)]
    public void A_capacity_boost_grants_hearts_and_removes_them_on_expiry(int bought, int during, int after)
    {
        using var game = new ItemGame();
        game.Apply(new RechargedPack(Hearts, RechargeType.Interval, 600, 7200)); // a larger boost of another type
        game.Apply(new RechargedPack(Hearts, RechargeType.Capacity, 2, 600));
        game.Apply(new ConsumablePack(Hearts, bought));
        // The interval boost shortens the wait by its amount, 1800 - 600 = 1200, and works
        // alongside the capacity boost.
        Assert.Equal((7, 1200, during), (game.Rechargeable.Maximum, game.Rechargeable.Interval, game.Count(Hearts)));
        game.Pass(601);
        Assert.Equal((5, after), (game.Rechargeable.Maximum, game.Count(Hearts)));
        // By now the longer interval boost has run out as well, so the configured 1800 seconds
        // return.
        game.Pass(7200);
        Assert.Equal(1800, game.Rechargeable.Interval);
    }

    [Fact]
    public void Another_profile_has_hearts_of_its_own()
    {
        using var game = new ItemGame();
        // A profile initialized this way has no initial items, so it begins with no hearts and a
        // full interval ahead.
        game.Host.Get<ProfileManager>().Initialize(new Profile("someone else"));
        Assert.Equal((0, 1800), (game.Count(Hearts), game.Rechargeable.GetRechargeTime(full: false)));
        game.Pass(1800);
        Assert.Equal(1, game.Count(Hearts));
    }

    [Fact]
    public void An_experience_overrides_the_recharge_rules()
    {
        using var game = new ItemGame();
        // Hearts are listed twice to show that the later entry wins, with 7 and 600.
        var rules = new RechargeablesConfig
        {
            Rechargeables =
            [
                new()
                {
                    Item = Hearts,
                    Interval = 900,
                    Maximum = 8,
                },
                new()
                {
                    Item = Hearts,
                    Interval = 600,
                    Maximum = 7,
                },
            ],
        };
        game.Host.Get<ExperienceResolver>()
            .Initialize("generous", new("generous", new RechargeablesExperienceConfig(rules)));
        Assert.Equal((7, 600), (game.Rechargeable.Maximum, game.Rechargeable.Interval));
    }

    [Fact]
    public void Waiting_allocates_nothing()
    {
        using var game = new ItemGame();
        // Missing hearts and a running boost keep both countdowns active, so Tick is measured
        // while it has work to do and not in an idle state.
        game.Apply(new ConsumablePack(Hearts, -3), new RechargedPack(Hearts, RechargeType.Interval, 60, 9000));
        var manager = game.Host.Get<RechargeManager>();
        Assert.Equal(0, Allocations.Of(() => manager.Tick(0)));
    }
}

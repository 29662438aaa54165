/*
 * Checks lives against a clock that the tests move by hand, forwards and backwards. The device
 * holds both the clock and the stored data, so each Play on it acts as a restart of the same
 * installation. The second test keeps one game running and moves the clock under it.
 */
using Engine.Testing;
using Game.Items;
using Game.Vip;
using Xunit;

namespace Game.Tests.Lives;

public sealed class LivesTests : IDisposable
{
    readonly TestDevice _device = new();

    public void Dispose() => _device.Dispose();

    [Fact]
    public void Lives_recharge_across_restarts_and_clock_changes()
    {
        // Takes 4 of the 5 lives. One life returns in 1800 seconds, so an hour later there are 1 +
        // 2 = 3.
        Play((items, _) => items.Apply(new(TransactionType.Game, new ConsumablePack(GameItems.Lives, -4), "test")));
        Wait(3600);
        Assert.Equal(3, Play());
        // A clock set back must neither take lives nor stop the recharge: 1800 seconds from the
        // new time bring the fourth.
        Wait(-100_000);
        Assert.Equal(3, Play());
        Wait(1800);
        // The 4 is counted before the button is pressed, so its effect shows only at the next
        // start.
        Assert.Equal(4, Play((_, host) => Press(host, "1 hour")));
        Assert.Equal(5, Play());
    }

    [Fact]
    public void The_counter_follows_a_clock_that_is_set_back_into_unlimited_use()
    {
        using var player = Player.AtHome(device: _device);
        var counter = player.Host.Find<VipRechargeableWidget>().StateContainer;
        player
            .Host.Get<ItemManager>()
            .Apply(new(TransactionType.Game, new UnlimitedPack(GameItems.Lives, 3600), "test"));
        // Two hours outlast the 3600 seconds of unlimited lives, so the counter falls back to the
        // consumable state.
        Wait(7200);
        player.Host.Until(() => $"{counter.State}" == RechargeableWidget.CONSUMABLE);

        // 7200 - 5400 leaves 1800 seconds since the purchase, which is inside the unlimited hour
        // again.
        Wait(-5400);
        player.Host.Loop.Raise(ApplicationEvent.Focus);

        player.Host.Until(() => $"{counter.State}" != RechargeableWidget.CONSUMABLE);
    }

    /// <summary>Starts the game, runs the action and returns the number of lives before it.</summary>
    int Play(Action<ItemManager, HeadlessHost>? what = null)
    {
        using var host = new HeadlessHost(GameInstaller.Install, _device);
        // Lives are read only once the profile is loaded.
        host.Until(() => host.Get<ISetupManager>().IsReady(SetupID.Profile));
        host.Step();
        var lives = host.Get<ItemManager>().CountOf(GameItems.Lives);
        what?.Invoke(host.Get<ItemManager>(), host);
        return lives;
    }

    void Wait(double seconds) => _device.Clock.UtcNow = _device.Clock.UtcNow.AddSeconds(seconds);

    static void Press(HeadlessHost host, string label)
    {
        var controls = host
            .Services.All<ICheatProvider>()
            .SelectMany(provider => provider.Cheats)
            .SelectMany(list => list.Cheats);
        // Single throws when no button or more than one has this label.
        controls.SelectMany(All).OfType<CheatItem.Button>().Single(button => button.Label == label).Execute(null);

        // Groups can be nested, so they are flattened recursively down to the controls.
        static IEnumerable<CheatItem> All(CheatItem control) =>
            control is CheatItem.Group group ? group.Cheats.SelectMany(All) : [control];
    }
}

/*
 * Checks what the game reports while it starts and plays, by the host's recorded events and by a
 * tracker that the test supplies. The class is that tracker itself: the second test binds it into
 * the game, and Track collects each call in a list that the assertions read.
 */
using Game.Items;
using Xunit;

namespace Game.Services.Tests.Tracking;

public sealed class TrackerTests : IAxonTracker
{
    readonly List<string> _sent = [];

    bool IAxonTracker.IsReady => true;

    void IAxonTracker.ProcessDeepLink(string url) { }

    /// <summary>
    /// Flattens a call to its name and values, without the keys, such as "level_start 1". Null
    /// parameters leave the name alone.
    /// </summary>
    void IAxonTracker.Track(string name, IReadOnlyDictionary<string, string?>? parameters) =>
        _sent.Add(string.Join(' ', [name, .. parameters?.Values ?? []]));

    [Fact]
    public void The_start_up_is_reported_without_the_host_name()
    {
        using var player = new Player();
        Assert.Equal(
            ["loading_initial", "loading_startup", "loading_setuped", "loading_complete"],
            player.Host.EventNames("loading_")
        );
        Assert.Equal(player.Host.Get<IPlatform>().DeviceModel, player.Host.Events("user_environment").Single()["name"]);
    }

    [Fact]
    public void The_advert_network_hears_of_levels_and_of_each_time_lives_run_out()
    {
        using var player = new Player(project => project.Bind(this, typeof(IAxonTracker)).OnlyFor<object>());
        player.Win();
        player.WaitForLevel();
        // Two of the four changes leave no lives, the -4 and the last -1. The 0 must not repeat
        // the report, and the 1 makes the next loss count anew.
        foreach (var change in (int[])[-4, 0, 1, -1])
            player
                .Host.Get<ItemManager>()
                .Apply(new(TransactionType.Game, new ConsumablePack(GameItems.Lives, change), "test"));

        Assert.Equal(["level_start 1", "level_complete 1", "level_start 2"], _sent.Where(e => e.StartsWith("level_")));
        Assert.Contains("virtual_resource_transaction 20 COINS level_win game", _sent);
        Assert.Contains("page_view CoreState", _sent);
        Assert.Equal(2, _sent.Count(e => e == "energy_depleted HEARTS"));
    }
}

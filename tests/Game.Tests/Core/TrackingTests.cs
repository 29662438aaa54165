using Core.Analytics;
using Xunit;

namespace Game.Tests.Core;

public sealed class TrackingTests
{
    [Fact]
    public void A_level_logs_its_start_and_end_events()
    {
        using var player = new Player();
        var request = player.Level.GameParams!;
        player.Win();
        player.WaitForWindow();

        var events = player.Host.Lines.Where(static line => line.Contains("[Analytics] level_")).ToList();
        Assert.Equal(2, events.Count);
        Assert.Contains("level_start attempt=1 ", events[0]);
        Assert.Contains($" layout={player.Level.LevelInfo!.LayoutId} ", events[0]);
        Assert.Contains(" source=initial ", events[0]);
        Assert.EndsWith($" game_id={request.GameID}", events[0]);
        Assert.Contains($" revive=0 moves={player.Level.UserInteraction} timer=", events[1]);
        Assert.DoesNotContain("source", events[1]);
    }

    [Fact]
    public void An_exit_is_kept_only_while_the_player_is_away()
    {
        var store = new Store();
        using var player = new Player(project => project.Bind(store));
        player.Host.Loop.Raise(ApplicationEvent.Unfocus);
        Assert.Equal("level_exit", store.Stored?.Name);
        Assert.Equal("application", store.Stored!.Properties!["source"]);
        player.Host.Loop.Raise(ApplicationEvent.Focus);
        Assert.Null(store.Stored);
    }

    sealed class Store : IDeferredAnalyticsManager
    {
        public Kept? Stored { get; private set; }

        public IDeferredAnalyticsEvent StoreEvent(string name, Properties? properties) =>
            Stored = new(name, properties);

        public void CancelEvent(IDeferredAnalyticsEvent? stored)
        {
            if (ReferenceEquals(stored, Stored))
                Stored = null;
        }
    }

    sealed record Kept(string Name, Properties? Properties) : IDeferredAnalyticsEvent;
}

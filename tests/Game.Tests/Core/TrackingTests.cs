/*
 * Plays a level through Player and checks the analytics events that the host recorded for it. The
 * second test raises focus events instead and looks at the stored file, which has to appear on
 * Unfocus and be gone after Focus.
 */
using Xunit;

namespace Game.Tests.Core;

public sealed class TrackingTests
{
    [Fact]
    public void A_level_logs_its_start_and_end_events()
    {
        using var player = new Player();
        // Taken before the win, so the game ID below is compared with that of the request the
        // level began with.
        var request = player.Level.GameParams!;
        player.Win();
        player.Host.Until(() => player.Progression.GlobalLevelID == 1);

        Assert.Equal(["level_start", "level_win"], player.Host.EventNames("level_"));
        var start = player.Host.Events("level_start")[0];
        Assert.Equal(
            ("1", player.Level.LevelInfo!.LayoutId, "initial"),
            (start["attempt"], start["layout"], start["source"])
        );
        Assert.Equal($"{request.GameID}", player.Host.EventParameter("game_id"));
        var win = player.Host.Events("level_win")[0];
        // A win carries no source, so null is expected where the start event has "initial".
        Assert.Equal(("0", $"{player.Level.UserInteraction}", null), (win["revive"], win["moves"], win["source"]));
        Assert.NotNull(win["timer"]);
        Assert.Equal(("2", "0"), (start["target_index"], win["target_index"]));
    }

    [Fact]
    public void An_exit_is_kept_only_while_the_player_is_away()
    {
        using var player = new Player();
        player.Host.Loop.Raise(ApplicationEvent.Unfocus);
        var stored = Persistence.Load("DeferredAnalytics.json");
        Assert.StartsWith("""[{"eventName":"level_exit","properties":{""", stored);
        Assert.Contains("\"source\":\"application\"", stored);
        player.Host.Loop.Raise(ApplicationEvent.Focus);
        Assert.False(Persistence.Exists("DeferredAnalytics.json"));
    }
}

using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Progression;
using Kernel.Configs;
using Xunit;

namespace Game.Tests.Core;

public sealed class LeavingTests
{
    /// <summary>Losing focus does not count as a loss, but quitting does.</summary>
    [Fact]
    public void Who_closes_the_game_in_mid_level_has_lost_it()
    {
        using var device = new TestDevice();
        using (var player = new Player(device: device))
        {
            player.Host.Loop.Tell(ApplicationEvent.Unfocus);
            player.Host.Loop.Tell(ApplicationEvent.Focus);
            Assert.Equal((0, false), (player.Progression.LoseStreak, player.Progression.DeferredLose));
            player.Host.Loop.Tell(ApplicationEvent.Unfocus);
            player.Host.Loop.Tell(ApplicationEvent.Quit);
        }

        using var again = new Player(device: device);
        Assert.Equal(
            (1, 1, false),
            (again.Progression.LoseStreak, again.Level.Attempt, again.Progression.DeferredLose)
        );
    }

    [Fact]
    public void A_won_level_stays_won_when_the_game_is_closed_while_its_last_tray_says_goodbye()
    {
        using var device = new TestDevice();
        using (var player = new Player(device: device))
        {
            player.Win();
            Assert.Empty(player.Host.FindAll<WindowFrame>());
            player.Host.Loop.Tell(ApplicationEvent.Unfocus);
            player.Host.Loop.Tell(ApplicationEvent.Quit);
        }

        using var again = new Player(device: device);
        Assert.Equal((1, 0), (again.Progression.GlobalLevelID, again.Progression.LoseStreak));
    }

    [Fact]
    public void Who_is_led_away_while_the_result_closes_goes_only_there()
    {
        using var player = new Player();
        player.Win();
        player.WaitForWindow();
        player.Host.Click("level.won.next");
        player
            .Host.Get<IGameStateGateway>()
            .EnterCore(new CoreStateParams(new GameParams(5, "test")), GameplayEntryOptions.None)
            .Forget();
        player.WaitForLevel();
        player.Host.Step(120);
        Assert.Equal(5, player.Level.GameParams!.LevelId);
    }

    [Theory]
    [InlineData(SettingsEvent.RETRY)]
    [InlineData(SettingsEvent.EXIT)]
    public void Whoever_leaves_by_the_settings_loses_once_however_often_it_is_asked(string wish)
    {
        using var player = new Player();
        player.Host.Get<EventDispatcher>().Dispatch(new SignalEvent(wish));
        player.Host.Get<EventDispatcher>().Dispatch(new SignalEvent(wish));
        player.WaitForLevel();
        Assert.Equal((1, 0), (player.Progression.LoseStreak, player.Level.GameParams!.LevelId));
    }

    [Fact]
    public void Escape_asks_first_and_the_game_goes_on_as_fast_as_before()
    {
        using var player = new Player();
        player.Host.Loop.TimeScale = 0.5f;
        player.Host.Press(Key.Escape);
        player.WaitForWindow();
        Assert.Equal(0, player.Host.Loop.TimeScale);
        player.Host.Click("quit.btn.no");
        player.Host.Until(() => player.Host.FindAll<WindowFrame>().Count == 0);
        Assert.Equal((0.5f, false), (player.Host.Loop.TimeScale, player.Host.Device.Platform.HasQuit));

        player.Host.Press(Key.Escape);
        player.WaitForWindow();
        player.Host.Click("quit.btn.yes");
        Assert.True(player.Host.Device.Platform.HasQuit);
    }

    [Fact]
    public void A_level_that_cannot_be_played_says_so_and_leads_back()
    {
        using var player = new Player();
        player
            .Host.Get<ExtendedLevelsPackProvider>()
            .Register(
                new ExtendedProgressionLevelsPackConfig(
                    "torn",
                    new RangeInt(7, 7),
                    new LevelInfo { Level = "levels/torn" }
                )
            );
        player.Host.Get<AssetRegistry>().Add(new("levels/torn", "torn", typeof(string), () => "{}"));
        player.Host.Expect("The level cannot be played");

        player
            .Host.Get<IGameStateGateway>()
            .EnterCore(new CoreStateParams(new GameParams(7, "test")), GameplayEntryOptions.None)
            .Forget();
        player.WaitForLevel();
        player.WaitForWindow();
        Assert.Contains(player.Host.FindAll<Label>(), label => label.Key == "level.broken.text");
        player.Host.Click("level.lost.again");
        player.WaitForLevel();
        Assert.Equal(0, player.Level.GameParams!.LevelId);
    }
}

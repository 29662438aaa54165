/*
 * Checks when the game asks for an update, which prompts can be closed, and how the reward after
 * an update is paid. The calendar supplies the configuration: Require puts the running version
 * into it, and a game started afterwards shows the prompt. The store address is read when the
 * game's services are installed, so a test changes both before it starts the game. The version
 * rules are checked on the configuration class alone, without a game.
 */
using Game.Items;
using Game.Services.Update;
using Xunit;

namespace Game.Services.Tests.Update;

public sealed class UpdatePromptTests : IDisposable
{
    readonly TestCalendar _calendar = new(new(2026, 1, 1));
    readonly Installation _game;
    string _store = "https://store.test/loopline";

    public UpdatePromptTests() =>
        _game = new(project =>
        {
            _calendar.Install(project);
            project.Bind(new StoreConfig(_store), typeof(StoreConfig)).OnlyFor<HardSoftUpdateManager>();
        });

    int Coins => _game.Host.Get<ItemManager>().CountOf(GameItems.Coins);

    public void Dispose()
    {
        _game.Dispose();
        _calendar.Dispose();
    }

    /// <summary>
    /// The version tested is 1.4.0, and an equal one already demands the update. The two-part 1.4
    /// counts as lower, and the unreadable "soon" is ignored. An entry for iOS replaces the general
    /// versions, while one for Android leaves them in force.
    /// </summary>
    [Theory]
    [InlineData("""{"SoftVersion":"1.5","HardVersion":"1.4.0"}""", "Hard")]
    [InlineData("""{"SoftVersion":"1.4.0","HardVersion":"1.3.9"}""", "Soft")]
    [InlineData("""{"SoftVersion":"1.4","HardVersion":"soon"}""", "None")]
    [InlineData("""{"HardVersion":"2.0","PlatformVersions":[{"Platform":"iOS","SoftVersion":"2.0"}]}""", "Soft")]
    [InlineData("""{"HardVersion":"2.0","PlatformVersions":[{"Platform":"Android"}]}""", "Hard")]
    public void Versions_up_to_the_configured_one_must_update(string config, string status) =>
        Assert.Equal(
            status,
            Json.Deserialize<HardSoftUpdateConfig>(config)!.GetStatus(Device.IOS, new(1, 4, 0)).ToString()
        );

    [Theory]
    [InlineData("Soft", false)]
    [InlineData("Hard", true)]
    public void Only_the_soft_prompt_can_be_closed(string kind, bool stays)
    {
        var text = $"update.{kind.ToLowerInvariant()}.text";
        Require(kind);
        _game.Start().WaitForWindow();
        _game.Host.Click("update.btn");
        Assert.Equal([_store], _game.Device.Platform.OpenedUrls);
        Assert.Equal(kind.ToLowerInvariant(), Assert.Single(_game.Host.Events("update_goto"))["type"]);

        _game.Host.Press(Key.Escape);
        _game.Host.Step(60);
        Assert.Equal(stays, _game.Host.Shows(text));
        // A change of state must neither remove the hard prompt nor bring the closed soft one
        // back.
        _game.Host.Until(_game.Host.Get<IGameStateManager>().Enter<Empty.EmptyState, DefaultTransition>());
        _game.Host.Step(60);
        Assert.Equal(stays, _game.Host.Shows(text));
    }

    [Fact]
    public void Without_a_store_page_nobody_is_locked_out()
    {
        _store = "";
        Require("Hard");
        _game.Start().Host.Step(60);
        Assert.Empty(_game.Host.EventNames("update_"));
    }

    [Fact]
    public void The_reward_is_paid_once_whenever_the_game_is_killed()
    {
        Require("Soft");
        _game.Start();
        // Read while the game still runs, because Damage quits it and the count needs a running
        // host.
        var coins = Coins;
        _calendar.SetParameters("{}");
        // Makes the next launch look like the first one after an update from 0.9.0.
        _game.Damage(Profile.FILE_NAME, $"last_version\":\"{Device.Version}\"", "last_version\":\"0.9.0\"");

        _game.Launch();
        // The order of the conditions matters: coins are read only once the profile is ready, and
        // Dismiss also closes the reward window. Waiting until the profile is no longer dirty puts
        // the saved payment among the recorded states.
        _game.KillAfterEveryFrame(
            () =>
                _game.Host.Get<ISetupManager>().IsReady(SetupID.Profile)
                && !Dismiss()
                && Coins > coins
                && !ProfileRecord.Dirty,
            player =>
            {
                // A state from before the payment must still pay within these frames, and one from
                // after it must not pay again. Both end at exactly 100 more.
                for (var i = 0; i < 400; i++)
                {
                    Dismiss();
                    player.Host.Step();
                }
                Assert.Equal(coins + 100, Coins);
            }
        );

        bool Dismiss()
        {
            var isShown = _game.Host.Shows("rewardScreen.update.header");
            if (isShown)
                _game.Host.Loop.Input.Post(Key.Escape);
            return isShown;
        }
    }

    /// <summary>
    /// The space between the last braces is needed, since two together would be read as the end of
    /// an interpolation.
    /// </summary>
    void Require(string kind) =>
        _calendar.SetParameters($$"""{"HardSoftUpdateConfig":{"{{kind}}Version":"{{Device.Version}}"} }""");
}

/*
 * Plays the real game against a loopback save server to check how local and remote saves are
 * exchanged, offered and adopted. The constructor leaves the player at home with a first save
 * already pushed, and xUnit repeats it for each test. To create a conflict, a test calls
 * PlayOnAnotherDevice and then Sync, after which the home screen offers the device or the server
 * save. The two saves are told apart by level id and coins: (2, 300) is the local one and (4, 777)
 * the remote one, so any other pair means a mixture.
 */
using System.Web;
using Engine.Graphics;
using Engine.Testing;
using Game.Identity;
using Game.Items;
using Game.Services.SaveSync;
using Game.Settings;
using Xunit;

namespace Game.Services.Tests.SaveSync;

public sealed class SaveSyncTests : IDisposable
{
    readonly SaveServer _saves = new();
    readonly LoopbackServer _server;
    readonly Installation _game;

    /// <summary>
    /// Level ids count from zero, so skipping to level 3 gives the GlobalLevelID of 2 that the
    /// tests expect. The final Sync makes the server and the profile agree on a SaveID.
    /// </summary>
    public SaveSyncTests()
    {
        _server = new(_saves);
        _game = new(project => _server.Install(project, "Vaultrin"));
        _game.Start().SkipTo(3);
        _game.Player.GoHome();
        Sync();
    }

    HeadlessHost Host => _game.Host;
    VaultrinManager Manager => Host.Get<VaultrinManager>();

    [Fact]
    public void Syncs_are_throttled_unless_the_clock_was_set_back()
    {
        Assert.Equal(_saves.SaveID, Manager.Profile.SaveID);
        Assert.Equal(
            "force s saveID stateID vendorID version",
            string.Join(' ', HttpUtility.ParseQueryString(_server.Calls[^1].Uri.Query).AllKeys)
        );
        // The constructor has just synced, so this plain Push comes too early and must leave the
        // server's SaveID as it is.
        var before = _saves.SaveID;
        Manager.Push();
        Host.Step(10);
        Assert.Equal(before, _saves.SaveID);

        // With the clock a day back, the last sync lies in the future. If the throttle only
        // compared elapsed time, it would block pushes until the clock caught up.
        _game.Wait(TimeSpan.FromDays(-1));
        Manager.Push();
        Host.Step(10);
        Assert.Equal(before + 1, _saves.SaveID);
    }

    [Fact]
    public void Adopting_the_other_save_changes_everything_at_once_and_for_good()
    {
        PlayOnAnotherDevice();
        Sync();
        // The first round backs out of the confirmation and must leave level id 2 in place. Only
        // the second round confirms.
        Host.Click("synchronization.server.btn");
        Host.Click("synchronization.confirmation.btn.back");
        Host.Step(30);
        Assert.Equal(2, _game.Player.Progression.GlobalLevelID);

        Host.Click("synchronization.server.btn");
        Host.Click("synchronization.confirmation.btn.confirm");
        // Adoption takes the player away from home, so the test waits for that first. Waiting for
        // home at once could succeed on the old screen.
        Host.Until(() => !_game.Player.IsAtHome);
        _game.Player.WaitForHome();
        AssertAdopted();
        Assert.False(Host.Get<Lives.LivesManager>().HasTransientLives());
        // The event parameter is the level number, one above the adopted id: 4 becomes "5".
        Assert.Equal(("5", "777"), (Host.EventParameter("global_level"), Host.EventParameter("global_hard")));
        Assert.Equal(_saves.SaveID, Manager.Profile.SaveID);

        // Killing the game right after adoption and starting it again proves that the new state
        // was on disk, backup included, and not just in memory.
        _game.Kill();
        Assert.Contains("777", _game.Read(ProfileBackupManager.ITEMS_BACKUP_NAME));
        _game.Start();
        AssertAdopted();

        // Each value comes from a different record of the save, so a record that was left behind
        // shows up here.
        void AssertAdopted() =>
            Assert.Equal(
                (4, 777, "Other", true, false),
                (
                    _game.Player.Progression.GlobalLevelID,
                    Host.Get<ItemManager>().CountOf(GameItems.Coins),
                    Host.Get<PlayerManager>().Nickname,
                    Host.Canvas.Theme.IsDark,
                    Host.Get<IAudioManager>().Sound
                )
            );
    }

    [Fact]
    public void Killed_around_the_choice_the_game_holds_one_whole_save()
    {
        PlayOnAnotherDevice();
        Sync();
        Host.Click("synchronization.server.btn");
        Host.Click("synchronization.confirmation.btn.confirm");
        HashSet<(int Level, int Coins)> seen = [];
        // The callback sees the player after each kill and restart. The set must end up with
        // exactly both pairs: a mixture such as (2, 777) would add a third, and a missing pair
        // would mean that the kills did not span the switch.
        _game.KillAfterEveryFrame(
            () => !_game.Player.IsAtHome,
            player =>
                seen.Add((player.Progression.GlobalLevelID, player.Host.Get<ItemManager>().CountOf(GameItems.Coins)))
        );
        Assert.Equal([(2, 300), (4, 777)], seen.Order());
    }

    [Fact]
    public void Killed_between_two_files_of_an_adoption_the_game_holds_one_whole_save()
    {
        PlayOnAnotherDevice();
        Sync();
        Host.Click("synchronization.server.btn");
        // The recorded states are the sets of files as they stood during the adoption, so the loop
        // can start the game from each of them, including those between two writes.
        var states = _game.RecordWrites(() =>
        {
            Host.Click("synchronization.confirmation.btn.confirm");
            Host.Until(() => !_game.Player.IsAtHome);
        });
        Assert.NotEmpty(states);
        foreach (var state in states)
        {
            _game.Files = state;
            const string backup = ProfileBackupManager.ITEMS_BACKUP_NAME;
            // A backup must belong to the same save as the profile beside it: either both are from
            // the other player or neither is.
            if (_game.Has(backup))
                Assert.Equal(_game.Read(Profile.FILE_NAME).Contains("\"Other\""), _game.Read(backup).Contains(":777"));

            // An interrupted save leaves the profile older than its backups.
            File.SetLastWriteTimeUtc(_game.PathOf(Profile.FILE_NAME), DateTime.UnixEpoch);
            var player = _game.Start();
            Assert.Contains(
                (player.Progression.GlobalLevelID, player.CountOf(GameItems.Coins)),
                new[] { (2, 300), (4, 777) }
            );
        }
    }

    [Fact]
    public void A_second_device_takes_over_the_save_and_the_first_can_still_keep_its_own()
    {
        // Adoption also takes over the identity, so the second installation must end up with this
        // user id and not one of its own.
        var userID = Manager.Profile.UserID;
        _game.Quit();
        using (var second = new Installation(project => _server.Install(project, "Vaultrin")))
        {
            second.Start().GoHome();
            second.Host.Click("synchronization.server.btn");
            second.Host.Click("synchronization.confirmation.btn.confirm");
            second.Host.Until(() => !second.Player.IsAtHome);
            second.Player.WaitForHome();
            Assert.Equal(
                (userID, 2),
                (second.Host.Get<IProfileManager>().UserID, second.Player.Progression.GlobalLevelID)
            );
            second.Player.SkipTo(5);
            second.Player.GoHome();
            // The second device has to reach the server before it is disposed, because its newer
            // save is what makes the first device ask which one to keep.
            second.Host.Until(() => _saves.Document!.Contains("\"LevelGlobalID\":4"));
        }

        _game.Start();
        Host.Click("synchronization.device.btn");
        Host.Click("synchronization.confirmation.btn.confirm");
        // The server held level id 4, so seeing 2 again shows that the first device's choice
        // replaced it.
        Host.Until(() => _saves.Document!.Contains("\"LevelGlobalID\":2"));
    }

    [Fact]
    public void A_dead_server_is_logged_once_and_the_game_goes_on()
    {
        var saveID = Manager.Profile.SaveID;
        _server.Dispose();
        // Clearing the log leaves only what the load writes, so Single proves that three attempts
        // give one report.
        Host.Lines.Clear();
        Host.Until(Manager.Load(force: false), frames: 1000);
        Assert.Matches(@"\[Vaultrin\] Loading failure: .+ \(attempts: 3\)", Assert.Single(Reports()));
        Assert.Equal((saveID, true), (Manager.Profile.SaveID, Manager.IsActive));
    }

    [Fact]
    public void An_offer_waits_for_the_home_screen_and_a_newer_save_cannot_be_adopted()
    {
        _game.Player.WaitForLevel();
        Host.Step(10);
        PlayOnAnotherDevice();
        // The stored save now claims a version above the running game's, which is what makes
        // adoption end in a message instead of a switch.
        _saves.Document = _saves.Document!.Replace(
            $"\"CurrentVersion\":\"{Device.Version}\"",
            "\"CurrentVersion\":\"99.0.0\""
        );
        Sync();
        Assert.Empty(Host.FindAll<SynchroWindow>());

        _game.Player.GoHome();
        Host.Click("synchronization.server.btn");
        // The offer still shows the other save's 777 coins, although choosing it leads only to the
        // message closed by the next click.
        Assert.Contains(Host.FindAll<Label>(), label => label.Words == "777");
        Host.Click("button.ok");
        Host.Click("synchronization.device.btn");
        Host.Click("synchronization.confirmation.btn.confirm");
        Host.Until(() => _saves.Document.Contains(Manager.Profile.UserID));
        Assert.Equal(2, _game.Player.Progression.GlobalLevelID);
        // Keeping the device save has to override the newer one on the server, so the last request
        // carries the force flag.
        Assert.Contains("force=true", _server.Calls[^1].Uri.Query);
    }

    [Fact]
    public void Bad_replies_and_damaged_saves_change_nothing()
    {
        var saveID = Manager.Profile.SaveID;
        // The text stays valid JSON but has a list where a number belongs, so parsing succeeds and
        // only reading the progression record fails.
        var damaged = _saves.Document!.Replace("\"LevelGlobalID\":2", "\"LevelGlobalID\":[]");

        (Reply Reply, string Error)[] cases =
        [
            (Reply.Text("""{"status":"OK","saveID":99,"sign":"70000"}"""), "Wrong Signature!"),
            (Reply.Text("<html>"), "[Vaultrin] Unexpected character"),
            (SaveServer.Signed(null, 99), "Malformed Response!"),
            (SaveServer.Signed("MAYBE", 99), "Unknown Response Code!"),
            (SaveServer.Signed("RESTORE", 99, "not base64"), "save cannot be read: The input"),
            (
                SaveServer.Signed("RESTORE", 99, Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(damaged))),
                "ProgressionProfile cannot be read"
            ),
        ];
        foreach (var (reply, error) in cases)
        {
            Host.Expect(error);
            _server.Fail = _ => reply;
            Host.Lines.Clear();
            // Going home triggers the sync, so no explicit push is needed.
            _game.Player.GoHome();
            Host.Step(30);
            Assert.Contains(error, Assert.Single(Reports()));
            Assert.Equal((saveID, null), (Manager.Profile.SaveID, Manager.Synchro));
        }
    }

    [Fact]
    public void Progress_is_kept_if_the_server_refuses_to_delete_it()
    {
        // The refused request must leave the local file alone, or the player would lose progress
        // that the server still holds. The second attempt runs with the server answering normally
        // and removes both.
        _server.Fail = _ => Reply.NotFound;
        Host.Click(Host.Find<SettingsButton>());
        Host.Click("settings.deleteprogress");
        Host.Click("deleteprogress.delete.btn");
        Host.Click("button.ok");
        Assert.True(_game.Has(Profile.FILE_NAME));

        _server.Fail = null;
        Host.Click("settings.deleteprogress");
        Host.Click("deleteprogress.delete.btn");
        Host.Until(() => _game.Device.Platform.HasQuit);
        _game.Quit();
        Assert.Equal((null, false), (_saves.Document, _game.Has(Profile.FILE_NAME)));
    }

    public void Dispose()
    {
        // The game is disposed first, while its server can still answer. The using block releases
        // the server even if that throws.
        using (_server)
            _game.Dispose();
    }

    /// <summary>Returns the warnings and errors in the log, and any line of the request layer.</summary>
    List<string> Reports() =>
        Host.Lines.FindAll(line =>
            (!line.StartsWith("Info") && !line.Contains("[ActionQueue]")) || line.Contains("[Request]")
        );

    void Sync()
    {
        // A plain Push would be throttled soon after the constructor's sync, so this forces one
        // and then gives the reply 30 frames to arrive.
        Manager.ForcePush();
        Host.Step(30);
    }

    /// <summary>Stores a save of another player, at level 5 with 777 coins, on the server.</summary>
    void PlayOnAnotherDevice()
    {
        var other = new Profile("other");
        other.Get<Progression.ProgressionProfile>().LevelGlobalID = 4;
        other
            .Get<ItemProfile>()
            .Fetch(typeof(ConsumablePack), GameItems.Coins)
            .Apply(new ConsumablePack(GameItems.Coins, 777));
        var lives = Host.Get<Lives.LivesManager>().Lives;
        other.Get<ItemProfile>().Fetch(typeof(TransientPack), lives).Apply(new TransientPack(lives, 1));
        other.Get<PlayerProfile>().Nickname = "Other";
        other.Get<UIThemeProfile>().Theme = 1;
        other.Get<AudioProfile>().Sound = false;
        _saves.Document = Json.Serialize(other);
        // Raising the id puts the server ahead of the one the game stored at its last sync.
        _saves.SaveID++;
    }
}

/*
 * Tests loading, saving and repair of the player's profile across restarts. The device keeps the
 * files while hosts come and go: Start stops the running host, creates a new one on the same
 * folder and waits for the profile to load. Tests change records, step frames or stop the host,
 * and then read the files directly. Two backups, b.json for Purse and p.json for Progress, run
 * alongside the main document. Log messages expected during loading have to be in _expected before
 * Start is called.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Data;

public sealed class ProfileTests : IDisposable
{
    /// <summary>
    /// Hides System.IO.File inside this class, which is why that type is written with its full name
    /// below.
    /// </summary>
    const string File = Profile.FILE_NAME;

    readonly TestDevice _device = new();
    /// <summary>
    /// Filled by a test for its next start; Begin hands the messages to the new host and empties
    /// the list.
    /// </summary>
    readonly List<string> _expected = [];
    HeadlessHost? _host;

    /// <summary>
    /// Looked up anew on each use, so after a restart the properties return the records of the new
    /// host and not those of the old one.
    /// </summary>
    ProfileManager Manager => _host!.Get<ProfileManager>();
    Purse Purse => Manager.Get<Purse>();
    Progress Progress => Manager.Get<Progress>();

    string PathOf(string name) => Path.Combine(_device.Platform.DataFolder, name);

    string Stored => System.IO.File.ReadAllText(PathOf(File));

    public void Dispose()
    {
        _host?.Dispose();
        _device.Dispose();
    }

    [Fact]
    public void A_new_player_gets_the_initial_coins_once()
    {
        Start();
        Assert.True(Manager.IsInitial);
        Assert.Equal(100, Purse.Coins);
        var seed = Manager.UserSeed;
        Purse.Coins = 90;

        // A restart on the same device: the 90 coins must not be topped up to 100 again.
        Start();
        Assert.False(Manager.IsInitial);
        Assert.Equal((90, seed), (Purse.Coins, Manager.UserSeed));
    }

    [Fact]
    public void A_change_reaches_the_disk_after_its_frame_and_time_alone_does_not()
    {
        Start();
        _host!.Step(120);
        var before = Stored;
        _host.Step(120);
        // Played time went on for 120 frames, but that alone is no reason to write.
        Assert.Equal(before, Stored);

        Progress.Level = 7;
        _host.Step();
        Assert.Contains("\"Level\":7", Stored);
        // The 240 frames before the change make 4 seconds; the time is saved along with the next
        // real change.
        Assert.Contains("\"Timespend\":4", Stored);
        Assert.Contains("\"Level\":7", System.IO.File.ReadAllText(PathOf("p.json")));
    }

    [Fact]
    public void A_change_deep_inside_a_record_is_written_too()
    {
        Start();
        Purse.Pockets.Add(new Pocket());
        Purse.SetDirty();
        _host!.Step();
        Purse.Pockets[0].Keys = 3;
        _host!.Step();
        Assert.Contains("\"Keys\":3", Stored);

        Start();
        // This pocket was created by reading the document and not by the test, and its changes
        // must be noticed all the same.
        Purse.Pockets[0].Keys = 4;
        _host!.Step();
        Assert.Contains("\"Keys\":4", Stored);
        Purse.Pockets.Add(new Pocket { Keys = 5 }); // The purse itself is not marked dirty.
        _host!.Step();
        Assert.Contains("\"Keys\":5", Stored);
    }

    [Fact]
    public void Records_of_another_version_of_the_game_are_carried_through()
    {
        Start();
        Manager.Save();
        // Adds a record that no class here describes. It must come back character for character,
        // with the date still a text.
        Rewrite(
            "\"Records\":{",
            "\"Records\":{\"Later\":{\"__type\":\"Later\",\"When\":\"2026-06-01T09:00:00Z\",\"Much\":1.5},"
        );

        Start();
        Progress.Level = 2;
        _host!.Step();
        Assert.Contains("\"Later\":{\"__type\":\"Later\",\"When\":\"2026-06-01T09:00:00Z\",\"Much\":1.5}", Stored);
    }

    [Theory]
    [InlineData("no document", 100, 0)] // Nothing can be salvaged.
    [InlineData("{\"UserID\":\"me\",\"Records\":{\"Stor", 100, 0)] // Truncated before the backed-up records.
    [InlineData("", 100, 0)]
    public void A_damaged_profile_comes_back_from_the_backups(string damage, int newCoins, int newLevel)
    {
        Start();
        Purse.Coins = 55;
        Progress.Level = 8;
        Stop();
        System.IO.File.WriteAllText(PathOf(File), damage);

        // An empty file holds nothing worth keeping, so no damaged copy is made and no message is
        // logged for it.
        if (damage != "")
            _expected.Add("is damaged and kept as Profile.damaged-1.json: ");
        // One message for each of the two backups.
        _expected.AddRange(["[Backup] restored", "[Backup] restored"]);
        Start();
        Assert.Equal((55, 8), (Purse.Coins, Progress.Level));
        if (damage != "")
            Assert.Equal(damage, System.IO.File.ReadAllText(PathOf("Profile.damaged-1.json")));

        Stop();
        // With the document and both backups unreadable, the player starts over with 100 coins and
        // level 0.
        foreach (var name in new[] { File, "b.json", "p.json" })
            System.IO.File.WriteAllText(PathOf(name), "no document");
        // The first message leaves out the number because it depends on the case: the copy is the
        // second one unless the earlier damage was an empty file.
        _expected.AddRange(["is damaged and kept as Profile.damaged", "b.damaged-1.json", "p.damaged-1.json"]);
        Start();
        Assert.Equal((newCoins, newLevel), (Purse.Coins, Progress.Level));
    }

    [Fact]
    public void Records_before_a_truncation_are_recovered_without_backups()
    {
        Start();
        var id = Manager.UserID;
        Manager.Get<StorageProfile>().Set("seen", true);
        Progress.Level = 8;
        Stop();
        var whole = Stored;
        // The cut falls inside the Progress record, so Purse before it is still complete. With
        // b.json deleted, the coins can come from nowhere but the document, and the level has to
        // come from p.json.
        System.IO.File.WriteAllText(PathOf(File), whole[..whole.IndexOf("\"Level\"", StringComparison.Ordinal)]);
        System.IO.File.Delete(PathOf("b.json"));

        _expected.AddRange(["is damaged and kept as", "[Backup] restored"]);
        Start();
        Assert.Equal((id, false), (Manager.UserID, Manager.IsInitial));
        Assert.Equal((100, 8), (Purse.Coins, Progress.Level)); // from the document, from the backup
    }

    [Theory]
    [InlineData("\"Storage\":5")]
    [InlineData("\"Storage\":{\"seen\":\"5\"},\"List\":[null]")]
    public void A_damaged_record_does_not_affect_the_others(string damaged)
    {
        Start();
        Progress.Level = 8;
        Manager.Get<StorageProfile>().Set("seen", 5);
        Stop();
        // The other records keep their values; just the damaged one falls back to its defaults, so
        // "seen" reads as 0.
        Rewrite("\"Storage\":{\"seen\":\"5\"}", damaged);

        _expected.Add("Profile.json is damaged and kept as Profile.damaged-1.json: StorageProfile cannot be read");
        Start();
        Assert.Equal((8, 0), (Progress.Level, Manager.Get<StorageProfile>().GetInt("seen")));
    }

    [Fact]
    public void A_change_in_a_late_tick_is_saved_in_the_same_frame()
    {
        Start();
        var state = _host!.Services.CreateSub();
        state.Bind(new LatePayer(Purse));
        _host.Loop.AddTicks(state);
        // The coins change during the late tick, so saving has to come after the late ticks for a
        // single frame to be enough.
        _host.Step();
        Assert.False(ProfileRecord.Dirty);
        Assert.Contains("4711", Stored);
    }

    [Fact]
    public void A_file_that_is_busy_is_waited_for()
    {
        Start();
        Purse.Coins = 55;
        Stop();
        using (var busy = new FileStream(PathOf(File), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            _expected.Add("[Persistence] Exception (System.IO.IOException)");
            // Begin and not Start, because Start would wait for a load that cannot finish while
            // the file is held.
            Begin();
            _host!.Step(10);
        }
        _host.Until(_loading!);
        Assert.Equal(55, Purse.Coins);
        // A locked file must not be mistaken for a damaged one, or the player would lose the
        // newest state.
        Assert.False(System.IO.File.Exists(PathOf("Profile.damaged-1.json")));
    }

    [Fact]
    public void The_profile_of_a_newer_game_is_copied_before_it_is_written()
    {
        Start();
        Stop();
        Rewrite($"\"CurrentVersion\":\"{Device.Version}\"", "\"CurrentVersion\":\"9.1.0\"");
        var newer = Stored;
        // The second round makes sure that the copy from the first is not overwritten by a
        // document this version has already written.
        for (var i = 0; i < 2; i++)
        {
            Start();
            Progress.Level++;
            Stop();
        }
        Assert.Equal(newer, System.IO.File.ReadAllText(PathOf("Profile.9.1.0.json")));
    }

    [Fact]
    public void A_failed_save_is_retried_after_a_delay()
    {
        Start();
        var blocked = PathOf(File + ".tmp");
        // A folder where the temporary file should go makes the save fail.
        Directory.CreateDirectory(blocked);
        _host!.Expect("[Persistence] Exception");
        Progress.Level = 3;
        Assert.False(Manager.Save());
        Assert.DoesNotContain("\"Level\":3", Stored);

        Directory.Delete(blocked);
        // After 60 frames, one second, no retry has been made yet; after five more seconds it has.
        _host.Step(60);
        Assert.DoesNotContain("\"Level\":3", Stored);
        _host.Step(300);
        Assert.Contains("\"Level\":3", Stored);
    }

    [Fact]
    public void Once_locked_nothing_is_written_any_more()
    {
        Start();
        Progress.Level = 3;
        Manager.Save();
        Assert.True(Manager.LockCheats());
        Assert.False(Manager.LockCheats());
        Progress.Level = 4;
        _host!.Step();
        // Neither the save at the end of a frame nor an explicit one gets through after the lock,
        // so the file stays at level 3.
        Manager.Save();
        Assert.Contains("\"Level\":3", Stored);
    }

    [Fact]
    public void Cleanup_leaves_only_crash_reports()
    {
        Start();
        Persistence.Save("Sentry/report", "x");
        Persistence.Save("campaigns/a", "x");
        Manager.Cleanup();
        // A change after the clean-up, followed by a shutdown, must not bring the profile files
        // back.
        Progress.Level = 4;
        Stop();
        Assert.Equal([PathOf("Sentry")], Directory.GetFileSystemEntries(_device.Platform.DataFolder));
    }

    [Fact]
    public void Quitting_keeps_the_last_change()
    {
        Start();
        Progress.Level = 3;
        // No frame is stepped after the signal, so the save has to happen while it is being
        // dispatched.
        _host!.Get<EventDispatcher>().Dispatch(new SignalEvent(ApplicationEventSignal.QUIT));
        Assert.Contains("\"Level\":3", Stored);
    }

    [Fact]
    public void Parameters_omit_null_values()
    {
        Start();
        Progress.Level = 3;
        var parameters = Manager.Parameters.ToDictionary(p => p.Name, p => p.Value);
        Assert.Equal(3, parameters["level"]);
        // An empty text is still sent; just null leaves a parameter out.
        Assert.Equal("", parameters["title"]);
        Assert.False(parameters.ContainsKey("rank"));
    }

    Task? _loading;

    /// <summary>
    /// Starts loading without waiting for it, so that a test can act while the load is under way.
    /// </summary>
    void Begin()
    {
        Stop();
        _host = new HeadlessHost(
            container =>
            {
                ProfileServices.Install(container);
                container.Bind(new ProfileBackup("b.json", typeof(Purse)));
                container.Bind(new ProfileBackup("p.json", typeof(Progress)));
                container.Bind<FirstCoins>();
            },
            _device
        );
        // Has to come before Setup, because loading is what logs these messages.
        _expected.ForEach(_host.Expect);
        _expected.Clear();
        _loading = _host.Get<ISetupManager>().Setup([SetupID.Profile]);
    }

    void Start()
    {
        Begin();
        _host!.Until(_loading!);
    }

    /// <summary>
    /// Disposing the host also saves pending changes, so a test need not step a frame first.
    /// Clearing the field lets Stop and Dispose be called again without harm.
    /// </summary>
    void Stop()
    {
        _host?.Dispose();
        _host = null;
    }

    /// <summary>
    /// Stops the host first, since its save at shutdown would overwrite the edit, and leaves it
    /// stopped. The check matters because Replace does nothing when the text is not found, and the
    /// test would then run on an undamaged file.
    /// </summary>
    void Rewrite(string from, string to)
    {
        Stop();
        var text = Stored;
        Assert.Contains(from, text);
        System.IO.File.WriteAllText(PathOf(File), text.Replace(from, to));
    }

    sealed class LatePayer(Purse purse) : ILateTick
    {
        public void LateTick(float dt) => purse.Coins = 4711;
    }
}

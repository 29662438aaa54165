using Engine.Graphics;
using Game.Items;
using Xunit;

namespace Game.Tests.Saves;

public sealed class DamagedSaveTests : IDisposable
{
    const string File = Profile.FILE_NAME;
    const string Aside = "Profile.damaged-1.json";
    const string Kept = $"{File} is damaged and kept as {Aside}";
    const string Missing = "a part is missing";
    const string Restored = "[Backup] restored";
    const string LongText =
        "0123456789012345678901234567890123456789012345678901234567890123456789012345678901234567890123456789"
        + "0123456789012345678901234567890123456789012345678901234567890123456789012345678901234567890123456789";
    const string DiskFull = "No space left on device";

    readonly Installation _game = new();
    readonly (int Level, int Coins) _progress;

    public DamagedSaveTests()
    {
        _game.Start();
        Advance();
        _game.Host.Get<IProfileManager>().Get<StorageProfile>().Set("seen", true);
        _progress = Progress;
        _game.Quit();
    }

    (int Level, int Coins) Progress =>
        (_game.Player.Progression.ActiveLevelID, _game.Host.Get<ItemManager>().CountOf(GameItems.Coins));

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(
        "\"__type\":\"ProgressionProfile\"",
        "\"__type\":\"ProgressionProfilg\"",
        "ProgressionProfile is stored with",
        Restored
    )]
    [InlineData("\"__type\":\"ItemProfile\"", "\"__type\":\"AudioProfile\"", "ItemProfile is stored with", Restored)]
    [InlineData("\"__type\":\"ExperienceProfile\"", "\"__type\":\"ItemProfile\"", "ExperienceProfile is stored with")]
    [InlineData("\"StorageProfile\":", "\"StorageProfilg\":", "StorageProfilg is stored with")]
    [InlineData("\"LevelActiveID\"", "\"LevelActiveIE\"", Missing, Restored)]
    [InlineData("\"Amount\"", "\"Amounu\"", Missing, Restored)]
    [InlineData("bae6fed5", "bae6fed4", Missing, Restored)] // The id of the coins.
    [InlineData("\"UserID\"", "\"UserIE\"", Missing)]
    [InlineData("\"UserID\":\"", "\"UserID\":\"" + LongText, "UserID has more than 200 characters")]
    [InlineData("\"InstallVersion\":\"1", "\"InstallVersion\":\"q", "Error parsing System.Version")]
    [InlineData("\"LevelActiveID\":", "\"LevelActiveID\";", "Invalid character", Restored)]
    [InlineData("\"LevelGlobalID\":", "\"LevelGlobalID\":999999999", "ProgressionProfile cannot be read", Restored)]
    [InlineData("\"Cells\":[", "\"Cells\":[5,", "LoadableBingoRecord 0 is left out")] // The other events go on.
    public void One_damaged_place_costs_nothing(string from, string to, string reason, params string[] errors)
    {
        _game.Damage(File, from, to);
        var damaged = _game.Read(File);

        _game.Start([$"{Kept}: {reason}", .. errors]);

        Assert.Equal(_progress, Progress);
        Assert.True(_game.Host.Get<IProfileManager>().Get<StorageProfile>().GetBool("seen"));
        Assert.Equal(damaged, _game.Read(Aside));
        _game.Start(); // The repaired file loads without an error.
    }

    [Theory]
    [InlineData("{}")]
    [InlineData("""{"UserID":"me","Recordr":{}}""")]
    [InlineData("""{"UserID":"me","Records":{}}""")]
    public void A_profile_without_its_records_is_restored_from_the_backups(string text)
    {
        _game.Write(File, text);
        _game.Launch(Kept).Host.Tolerate(Restored);
        _game.Player.WaitForStart();
        Assert.Equal((_progress, text), (Progress, _game.Read(Aside)));
    }

    [Fact]
    public void A_misspelt_backup_does_not_replace_a_sound_profile()
    {
        _game.Damage("b.json", "\"Amount\"", "\"Amounu\"");
        _game.Start();
        Assert.Equal((_progress, false, true), (Progress, _game.Has(Aside), _game.Has("b.damaged-1.json")));
    }

    [Fact]
    public void A_time_lapse_beyond_the_calendar_is_dropped_once()
    {
        _game.Damage(File, "\"Timelapse\":0", "\"Timelapse\":999999999999");
        _game.Start("gives no valid date");
        _game.Start();
        Assert.Equal(0, TimeMachine.Timelapse);
    }

    [Theory]
    [InlineData(1969)]
    [InlineData(9998)]
    public void A_clock_in_another_age_is_no_error(int year)
    {
        _game.Device.Clock.UtcNow = new(year, 6, 1, 0, 0, 0, DateTimeKind.Utc);
        _game.Start().Host.Step(300);
        Assert.Equal(_progress, Progress);
    }

    [Fact]
    public void On_a_full_disk_the_game_says_so_once_and_saves_when_there_is_room()
    {
        _game.IsDiskFull = true;
        _game.Start(DiskFull).WaitForWindow();
        Assert.Contains(_game.Host.FindAll<Label>(), label => label.Key == "save.failure.text");
        _game.Host.Click("button.ok");
        Advance();
        var progress = Progress;
        _game.Host.Step(700);
        Assert.Empty(_game.Host.FindAll<WindowFrame>());

        _game.IsDiskFull = false;
        _game.Host.Step(310);
        _game.Kill();
        _game.Start();
        Assert.Equal(progress, Progress);
    }

    [Fact]
    public void A_damaged_profile_that_cannot_be_copied_is_not_overwritten_before_it_is()
    {
        _game.Write(File, "garbage");
        _game.IsDiskFull = true;
        _game.Launch(DiskFull, Kept).Host.Tolerate(Restored);
        _game.Player.WaitForStart();
        Assert.Equal((_progress, "garbage"), (Progress, _game.Read(File)));

        _game.IsDiskFull = false;
        _game.Host.Step(310);
        Assert.Equal("garbage", _game.Read(Aside));
        Assert.Contains("ProgressionProfile", _game.Read(File));
    }

    [Fact]
    public void A_kill_after_any_frame_keeps_level_and_coins_together()
    {
        _game.Start();
        Advance();
        var frames = 0;
        var seen = new HashSet<(int, int)>();
        _game.KillAfterEveryFrame(() => ++frames == 3, _ => seen.Add(Progress));
        Assert.Equal([_progress, (_progress.Level + 1, _progress.Coins + 25)], seen);
    }

    void Advance()
    {
        _game.Player.Progression.LevelWin(checkGroup: false);
        _game.Host.Get<ItemManager>().Apply(new(TransactionType.Game, new ConsumablePack(GameItems.Coins, 25), "test"));
    }
}

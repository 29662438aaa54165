/*
 * Tests how cached files are tracked in a journal and deleted once they expire. The device, with
 * its folder and clock, outlives the host, so disposing the host and calling Start again acts as a
 * restart of the game on the same data. Time passes by stepping the host, with the clock step
 * setting how much each frame counts.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Data;

public sealed class CacheTests : IDisposable
{
    readonly TestDevice _device = new();
    HeadlessHost _host;

    public CacheTests() => _host = Start();

    CacheManager Cache => _host.Get<CacheManager>();

    public void Dispose()
    {
        // The host goes first because it still works on the device's folder.
        _host.Dispose();
        _device.Dispose();
    }

    [Fact]
    public void Expired_entries_are_deleted_from_disk_after_a_restart()
    {
        Persistence.Save("old/a", "x");
        Persistence.Save("new", "x");
        Persistence.Save("kept", "x");
        var now = TimeMachine.NowUnixMilliseconds();
        // Expiry is in Unix milliseconds: one second from now here, one hour for the next entry,
        // and -1 for an entry that does not expire.
        Cache.Cache(new DirectoryEntry("old", now + 1000));
        Cache.Cache(new FileEntry("new", now + 1000 * TimeMachine.HOUR_IN_S));
        Cache.Cache(new FileEntry("kept", -1));
        _host.Step();

        _host.Dispose();
        _host = Start();
        _device.Clock.Step = 0.1;
        // 3590 frames of 0.1 s are 359 s. The entry expired long ago, yet it is deleted just
        // between 359 s and 361 s, so expiry is checked at intervals and not in each frame.
        _host.Step(3590);
        Assert.True(Persistence.Exists("old/a"));
        _host.Step(20);
        Assert.False(Directory.Exists(Path.Combine(Persistence.PATH, "old")));
        Assert.Null(Cache.Get<CacheEntry>("old"));

        // Another 3600 s takes the total past the hour that "new" was given.
        _host.Step(36_000);
        Assert.False(Persistence.Exists("new"));
        Assert.True(Persistence.Exists("kept"));
        Assert.DoesNotContain("new", Persistence.Load("Caching.json"));
    }

    [Fact]
    public void A_key_has_one_entry_and_cannot_lead_out_of_the_folder()
    {
        var outside = Path.Combine(
            Path.GetDirectoryName(Persistence.PATH)!,
            "outside-" + Path.GetFileName(Persistence.PATH)
        );
        File.WriteAllText(outside, "x");
        Cache.Cache(new BundleEntry("a", 0, "a", ""));
        // Same key as the bundle above, so this entry takes its place.
        Cache.Cache(new FileEntry("a", 0));
        Cache.Cache(new FileEntry("../" + Path.GetFileName(outside), 0));
        // An empty key would mean the save folder itself, which must survive the clean-up just
        // like the file outside it.
        Cache.Cache(new DirectoryEntry("", 0));
        Assert.IsType<FileEntry>(Cache.Get<CacheEntry>("a"));

        _host.Expect("is not inside the save folder");
        Cache.Cheats.Single().Cheats[1].Execute(null);

        Assert.True(File.Exists(outside) && Directory.Exists(Persistence.PATH));
        File.Delete(outside);
        Assert.Null(Cache.Get<CacheEntry>("a"));
    }

    [Fact]
    public void An_unreadable_journal_is_replaced()
    {
        _host.Dispose();
        File.WriteAllText(Path.Combine(_device.Platform.DataFolder, "Caching.json"), "no document");
        _host = Start();
        // A journal that cannot be parsed counts as empty, and the first frame writes a valid one
        // over it.
        _host.Step();
        Assert.Equal("""{"Entries":[]}""", Persistence.Load("Caching.json"));
    }

    HeadlessHost Start() =>
        new(
            container =>
            {
                CommonInstaller.Install(container);
                CacheInstaller.Install(container);
            },
            _device
        );
}

/*
 * Tests file access below the save folder through the static Persistence class. A headless host is
 * created for each test because it provides the folder and collects the log. Failures are reported
 * as false or null and not thrown, so the tests check return values together with what is really
 * on disk, and announce expected log messages with Expect beforehand.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Data;

public sealed class PersistenceTests : IDisposable
{
    readonly HeadlessHost _host = new(CommonInstaller.Install);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Saving_replaces_the_file_and_leaves_no_temporary_file()
    {
        // A temporary file left by an interrupted save must neither block the next save nor remain
        // after it.
        File.WriteAllText(Path.Combine(Persistence.PATH, "a.json.tmp"), "left by a crash");
        Assert.True(Persistence.Save("a.json", "first"));
        Assert.True(Persistence.Save("a.json", "sécond"));
        Assert.True(Persistence.Save("deep/er/b.json", "other"));
        Assert.Equal("sécond", Persistence.Load("a.json"));
        Assert.Equal(
            ["a.json", "deep"],
            Directory.GetFileSystemEntries(Persistence.PATH).Select(Path.GetFileName).Order()
        );

        // Neither move nor copy replaces a file silently: the move fails because the target
        // exists, and the copy has to ask for it.
        Assert.False(Persistence.Move("a.json", "deep/er/b.json"));
        Assert.True(Persistence.Copy("a.json", "deep/er/b.json", isOverride: true));
        Assert.Equal("sécond", Persistence.Load("deep/er/b.json"));
    }

    [Fact]
    public void A_missing_file_is_not_an_error()
    {
        Assert.Null(Persistence.Load("no.json"));
        Assert.False(Persistence.Copy("no.json", "b.json"));
        // Deleting what is not there counts as success, because the wanted state is already
        // reached; that includes a missing parent folder.
        Assert.True(
            Persistence.Delete("no.json")
                && Persistence.Delete("no/no.json")
                && Persistence.Delete("no", isDirectory: true)
        );
    }

    [Fact]
    public void A_file_that_another_program_holds_for_a_moment_is_read()
    {
        Persistence.Save("orders.json", "paid");
        using var held = new HeldFile(Path.Combine(Persistence.PATH, "orders.json"));
        Assert.Equal("paid", Persistence.Load("orders.json"));
        // Proves that the load really ran into the lock and tried again; without this the test
        // could pass by reading after the release.
        Assert.True(held.WasRefused);
    }

    [Theory]
    [InlineData("")]
    [InlineData(".")]
    [InlineData("../a.json")]
    [InlineData("deep/../../a.json")]
    [InlineData("/a.json")]
    public void Paths_not_inside_the_save_folder_are_rejected(string path)
    {
        _host.Expect("is not inside the save folder");
        Assert.False(Persistence.Save(path, "x"));
        // The empty path and "." stand for the save folder itself, so accepting them here would
        // delete all saved data.
        Assert.False(Persistence.Delete(path, isDirectory: true));
        Assert.Null(Persistence.Load(path));
        Assert.True(Directory.Exists(Persistence.PATH));
    }

    [Fact]
    public void Emptying_a_folder_respects_the_filter()
    {
        Persistence.Save("keep/a", "x");
        Persistence.Save("drop/a", "x");
        Persistence.Save("b", "x");
        var kept = Path.Combine(Persistence.PATH, "keep");
        // The filter gets full paths and returns true for what may go. It is asked about top-level
        // entries alone: "keep/a" differs from the kept path and would otherwise be deleted.
        Persistence.DeleteDirectoryContent("", path => path != kept);
        Assert.Equal([kept], Directory.GetFileSystemEntries(Persistence.PATH));
        Assert.True(Persistence.Exists("keep/a"));
    }
}

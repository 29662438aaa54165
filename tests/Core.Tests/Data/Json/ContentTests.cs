/*
 * Checks that configurations can be read ahead of use, working on a temporary content folder that
 * holds a copy of one real configuration file.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Data;

public class ContentTests
{
    readonly Content _content = new(TempFolders.Create("content"));

    public ContentTests()
    {
        Directory.CreateDirectory(_content.PathOf("configs"));
        File.Copy(Content.Find().PathOfConfig<FontSettings>(), _content.PathOfConfig<FontSettings>());
    }

    [Fact]
    public void A_configuration_that_was_read_ahead_is_handed_out_once()
    {
        _content.ReadConfigsAhead();
        // With the file gone, the first load can succeed just from what was read ahead; the second
        // has nothing left and fails.
        File.Delete(_content.PathOfConfig<FontSettings>());
        Assert.NotNull(_content.LoadConfig<FontSettings>());
        Assert.Throws<InvalidDataException>(_content.LoadConfig<FontSettings>);
    }

    [Fact]
    public void A_damaged_configuration_is_reported_when_it_is_loaded()
    {
        File.WriteAllText(_content.PathOfConfig<FontSettings>(), "{ damaged");
        // Reading ahead must not throw on the damaged text: the error is held back until the load,
        // where it names the file.
        _content.ReadConfigsAhead();
        var error = Assert.Throws<InvalidDataException>(_content.LoadConfig<FontSettings>);
        Assert.Contains("FontSettings.json", error.Message);
    }
}

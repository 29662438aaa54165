using Engine.Graphics;
using Engine.Testing;
using Game.MechanicSpoiler;
using Kernel.Level;
using Xunit;

namespace Game.Tests.Saves;

public sealed class DamagedContentTests : IDisposable
{
    readonly Content _content = new(TempFolders.Create("content"));

    public void Dispose() => Directory.Delete(_content.Folder, recursive: true);

    [Theory]
    [InlineData("ItemConfig.json", "{\"Items\":")]
    [InlineData("ItemConfig.json", "")]
    [InlineData("Audio.json", "{\"Assets\":{},\"Configz\":{}}")]
    [InlineData("Audio.json", "{\"Assets\":{\"tap\":[1]},\"Configs\":{}}")]
    public void A_damaged_configuration_is_named_in_one_line(string file, string text)
    {
        Directory.CreateDirectory(_content.PathOf("configs"));
        File.WriteAllText(_content.PathOf($"configs/{file}"), text);
        using var project = new DependencyContainer("Project");
        project.Bind(_content);
        project.Bind(new AssetRegistry());

        var failure = Assert.Throws<InvalidDataException>(() =>
        {
            if (file == "Audio.json")
                AudioInstaller.Install(project);
            else
                _content.LoadConfig<ItemConfig>();
        });

        Assert.Contains(file, Assert.Single(failure.Message.Split('\n')));
    }

    [Fact]
    public void A_misspelt_key_is_named_with_its_class_and_file()
    {
        Directory.CreateDirectory(_content.PathOf("configs"));
        var text = """{"LevelsToDisplay": 3, "Settings": [{"Key": "bomb", "LevelUnlocked": 7}]}""";
        File.WriteAllText(_content.PathOf("configs/MechanicsSpoilerRemoteConfig.json"), text);
        using var errors = new LoggedErrors();

        Assert.Equal(3, _content.LoadConfig<MechanicsSpoilerRemoteConfig>().LevelsToDisplay);
        Assert.EndsWith(
            "MechanicsSpoilerRemoteConfig.json: MechanicSpoilerSetting has no key \"LevelUnlocked\"",
            Assert.Single(errors.Texts)
        );
    }

    [Fact]
    public void A_damaged_font_is_named_and_the_shipped_ones_are_accepted()
    {
        var fonts = Directory.GetFiles(Content.Find().PathOf("fonts"), "*.ttf");
        var bytes = File.ReadAllBytes(fonts[0]);
        Array.Clear(bytes, bytes.Length / 2, 4096);
        File.WriteAllBytes(_content.PathOf("damaged.ttf"), bytes);
        using var errors = new LoggedErrors();

        Assert.All(fonts, font => Assert.NotNull(FontFile.Load(font)));
        Assert.Null(FontFile.Load(_content.PathOf("damaged.ttf")));
        Assert.Contains("damaged.ttf", Assert.Single(errors.Texts));
    }

    [Fact]
    public void A_conveyor_speed_that_would_freeze_the_game_is_refused()
    {
        var level = new LevelData { ConveyorSpeed = 3e9f };
        Assert.Contains(
            "ConveyorSpeed",
            Assert.Throws<InvalidDataException>(() => LevelCheck.Run(level, null!)).Message
        );
    }

    [Fact]
    public void Damaged_settings_that_cannot_be_moved_aside_do_not_stop_the_start()
    {
        var file = _content.PathOf("Settings.json");
        File.WriteAllText(file, "{\"a\":");
        Directory.CreateDirectory(file + ".damaged");
        Assert.False(new DeviceSettings(file).Has("a"));
    }

    [Fact]
    public void A_log_on_a_full_disk_is_given_up()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "Needs a device that is always full");
        var clock = new FixedClock();
        string path;
        using (var first = new LogFile(_content.Folder, clock))
            path = first.FilePath;
        File.Delete(path);
        File.CreateSymbolicLink(path, "/dev/full");

        using var log = new LogFile(_content.Folder, clock);
        Assert.Null(Record.Exception(() => Log.Info("[Test] One line")));
    }
}

namespace Editor.Tests;

public class ShippedLevelsTests
{
    [Theory]
    [InlineData("")]
    [InlineData("daily")]
    [InlineData("steps")]
    public void Every_shipped_level_opens_and_is_saved_unchanged_except_for_its_version(string folder)
    {
        using var content = new ChangedContent("notes.txt", "", "levels");
        using var designer = new Designer(device: content.Device);
        var changed = new List<string>();
        var group = $"{LevelFilesApiV1.ShippedGroup} {folder}".Trim();
        var levels = designer.Library.FindGroup(group)!.Levels;
        Assert.NotEmpty(levels);
        foreach (var level in levels)
        {
            var file = content.Device.Content!.PathOf(Path.Combine("levels", folder, $"{level.LevelID}.json"));
            var before = File.ReadAllText(file);
            Assert.True(designer.Open(level.LevelID, group), designer.Info?.Message);
            designer.Host.Until(designer.Library.SaveLevel());
            Assert.Equal("Save completed!", designer.Dismiss());
            var after = File.ReadAllText(file);
            Assert.NotEqual(before, after);
            if (Designer.WithoutVersion(before) != Designer.WithoutVersion(after))
                changed.Add(level.LevelID);
        }
        Assert.True(changed.Count == 0, $"Saving changes {string.Join(' ', changed)}; run 'levels tidy'");
    }
}

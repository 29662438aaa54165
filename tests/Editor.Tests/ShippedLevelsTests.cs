/*
 * Loads the levels that ship with the game into the editor and checks two things about them. The
 * first test saves each level to its file and compares the text before and after, with only the
 * version allowed to differ. The second edits each level in memory through the undo history,
 * checks that it can still be played, then undoes everything and compares snapshots.
 */
namespace Editor.Tests;

public class ShippedLevelsTests
{
    [Theory]
    [InlineData("")]
    [InlineData("daily")]
    [InlineData("steps")]
    [InlineData("pictures")]
    public void Every_shipped_level_opens_and_is_saved_unchanged_except_for_its_version(string folder)
    {
        using var content = new ChangedContent("notes.txt", "", "levels");
        using var designer = new Designer(device: content.Device);
        var changed = new List<string>();
        // With an empty folder the trailing space is trimmed, leaving the bare group name; "daily"
        // gives that name followed by " daily".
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
            // The whole texts must differ, which proves that the save wrote the file. Without
            // this, the comparison below would also pass on a file that was never touched.
            Assert.NotEqual(before, after);
            // Collected rather than asserted here, so that one failure names all the levels
            // affected.
            if (Designer.WithoutVersion(before) != Designer.WithoutVersion(after))
                changed.Add(level.LevelID);
        }
        Assert.True(changed.Count == 0, $"Saving changes {string.Join(' ', changed)}; run 'levels tidy'");
    }

    [Fact]
    public void Every_shipped_level_stays_playable_when_flipped_and_recolored_and_undo_restores_it()
    {
        using var designer = new Designer();
        var (history, checks) = (designer.History, designer.Get<PlayChecks>());
        foreach (var level in designer.Library.Groups.SelectMany(static group => group.Levels))
        {
            designer.Open(level.LevelID, level.GroupID);
            var before = designer.Snapshot();
            history.AddAction(new LevelFlipUndo(flipX: true, flipY: false));
            history.AddAction(new LevelFlipUndo(flipX: false, flipY: true));
            history.AddAction(new ShiftColorUndo(designer.Get<ColorPaletteManager>().ColorsCount));
            Assert.Null(checks.FindProblem() ?? checks.FindRefusal(designer.Text));
            while (history.UndoAvailable)
                history.Undo();

            // Saving has computed the covering anew, which for a flipped level may differ in its ties.
            LevelOverlaps.Compute(designer.Level);
            Assert.Equal(before, designer.Snapshot());
        }
    }
}

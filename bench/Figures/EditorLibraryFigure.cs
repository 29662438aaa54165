/*
 * Scrolls the level list of the editor while it holds 1,000 levels, after timing edits of a large
 * picture. Prepare runs MeasurePicture first, then writes the level files, reloads the library and
 * opens the panel on their folder. The returned action only moves the scroll offset, so the frame
 * rows cover scrolling and not the picture.
 */
using System.Diagnostics;
using Editor.Cells;
using Editor.Document;
using Editor.Library;
using Editor.Viewport;
using Kernel.Level;

namespace Bench.Figures;

sealed class EditorLibraryFigure() : EditorFrameFigure("scrolling 1,000 levels")
{
    const int Side = 30,
        Levels = 1000;

    protected override async Task<Action<int>> Prepare(WindowedGame game)
    {
        var library = game.Get<EditorLevelsManager>();
        await MeasurePicture(game, library);

        var folder = Directory.CreateDirectory(Path.Combine(game.Get<IPlatform>().DataFolder, "levels", "Many"));
        for (var i = 0; i < Levels; i++)
            File.WriteAllText(Path.Combine(folder.FullName, $"{i:0000}.json"), "{}");
        library.CreateNewLevel();
        await library.ReloadLevels();
        var panel = game.Get<LevelsPanelModalWindow>();
        panel.Show(folder.Name);
        // A list that missed some files would scroll faster and make the figure meaningless, so
        // the run fails instead.
        if (panel.View.Levels.Items.Count != Levels)
            throw new InvalidOperationException("The levels are not listed");
        return frame => panel.View.Levels.Scroll.Offset = frame * 57;
    }

    async Task MeasurePicture(WindowedGame game, EditorLevelsManager library)
    {
        // Builds 900 cells, row by row. Cell 31 has position 1;1, color 3 and block type 0; cell
        // 899 has position 29;29, color 3 and block type 19. Each type thus covers 45 cells in a
        // row.
        var cells = Enumerable
            .Range(0, Side * Side)
            .Select(i =>
                $$"""{"Position": "{{i % Side}};{{i / Side}}", "Color": {{i % 7}}, "BlockType": {{i / 45}}}"""
            );
        var level = new LevelData();
        // With three dollar signs only triple braces interpolate, so the double braces that close
        // the JSON remain text.
        LevelConverter.AppendToLevel(
            $$$"""{"data": {"Layout": [{{{string.Join(',', cells)}}}]}}""",
            level,
            createBlocks: true
        );
        library.SetCurrentLevelData(LevelServerData.CreateEmpty() with { Data = level });
        var tool = game.Get<PaintPictureBoxController>();
        tool.Edit(game.Get<LevelModelEditor>().LevelData.PictureBoxes[0]);
        // An empty edit lets two frames pass, so the work left over from loading the picture is
        // not counted in the first clearing.
        await Time(static () => { });
        foreach (
            var (what, clear) in new (string, Action)[]
            {
                ("blocks", tool.ClearAllBlocks),
                ("cells", tool.ClearAllSlots),
            }
        )
        {
            // The undo below restores the picture, so the second clearing starts with all cells
            // again.
            Report($"clearing a picture's 900 {what}", await Time(clear), "ms", 200);
            Report("  restoring them", await Time(game.Get<IUndoManager>().Undo), "ms", 200);
        }
        game.Get<PaintManager>().ChangeBrushMode(BrushEditMode.None);

        // The frames after an edit rebuild its views.
        async Task<double> Time(Action edit)
        {
            var watch = Stopwatch.StartNew();
            edit();
            await game.Loop.NextFrame();
            await game.Loop.NextFrame();
            return watch.Elapsed.TotalMilliseconds;
        }
    }
}

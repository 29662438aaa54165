/*
 * Opens each measured window twice in one running game, then tours the levels and windows in the
 * light and dark themes and reads the resident memory at the end. The order matters: the first
 * openings must precede the tour, and the memory is read when everything has been shown.
 */
using Engine.Graphics;

namespace Bench.Figures;

/// <summary>Opens every <see cref="MeasuredWindow"/> and a row of levels in both themes, then reads the memory.</summary>
sealed class ScreensFigure : Figure
{
    static readonly int[] LevelIDs = [6, 12, 18, 23, 31, 36, 42, 47, 53, WindowedGame.CrowdedLevelID];

    public override void Measure() => WindowedGame.Run(Script);

    static async Task Script(WindowedGame game)
    {
        var windows = CreateAll<MeasuredWindow>();
        await game.EnterLevel(LevelIDs[0]);
        foreach (var window in windows)
        {
            var name = window.GetType().Name;
            Report($"opening {name}: longest frame, first time", await Open(game, window), "ms", 50);
            Report("  again", await Open(game, window), "ms", 16);
        }

        foreach (var theme in new[] { Theme.Light, Theme.Dark })
        {
            game.Get<Canvas>().Theme = theme;
            foreach (var id in LevelIDs)
                await game.EnterLevel(id);
            foreach (var window in windows)
                await Open(game, window);
        }
        var what = $"resident memory after {windows.Count} windows, {LevelIDs.Length} levels, 2 themes";
        Report(what, Environment.WorkingSet / 1048576.0, "MB", 300);
    }

    /// <summary>
    /// Prepare gives a new model for each opening. Only showing is timed, and the wait for
    /// HideCompletion keeps a closing window out of the next measurement.
    /// </summary>
    static async Task<double> Open(WindowedGame game, MeasuredWindow window)
    {
        var model = await window.Prepare(game);
        var longest = await game.LongestFrameOf(async () => await game.Get<WindowManager>().Show(model).ShowCompletion);
        game.Get<WindowManager>().Hide(model);
        await model.HideCompletion;
        return longest;
    }
}

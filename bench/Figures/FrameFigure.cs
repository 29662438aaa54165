/*
 * Plays a level by tapping cells at a steady pace and reports the times of its frames. Measure
 * hands Play to the windowed game along with a meter, and reads the meter once the run has ended.
 * Play checks that the expected level was loaded, starts the meter and then taps until the level
 * locks, which counts as a failure. Subclasses change only the window size, the level and the
 * row's text.
 */
using Engine.Desktop;
using Kernel.Animations;
using Kernel.Level;
using Kernel.Moves;
using Kernel.View;

namespace Bench.Figures;

/// <summary>
/// Measures uncapped frames of the crowded level, with its HUD, while it is tapped three times a second.
/// </summary>
class FrameFigure : Figure
{
    /// <summary>
    /// At 20 frames per tap, 1,000 frames hold about 50 taps, so at least four in five must cause a
    /// move.
    /// </summary>
    const int Frames = 1000,
        FramesPerTap = 20,
        MinMoves = 40;

    /// <summary>
    /// Updated by Play after each tap and read by Measure after the run, to prove that the taps had
    /// an effect.
    /// </summary>
    int _moves;

    protected virtual string Subject => "40 containers";
    protected virtual int LevelID => WindowedGame.CrowdedLevelID;
    protected virtual int CellCount => 9 * CrowdedLevel.PlayableContainers;
    protected virtual bool IsWide => false;

    /// <summary>The longest median and 99th percentile in milliseconds.</summary>
    protected virtual (double Median, double Slowest) Target => IsWide ? (4, 12) : (2, 6);

    /// <summary>Called once the game has started, before the level is entered.</summary>
    protected virtual void Prepare(WindowedGame game) { }

    public override void Measure()
    {
        var meter = new FrameMeter(Frames);
        WindowedGame.Run(game => Play(game, meter), new FixedClock(), meter, isWide: IsWide);
        if (_moves < MinMoves)
            throw new InvalidOperationException($"The taps caused only {_moves} moves");
        Report($"frame of {Subject} with HUD and taps: median", meter.Work(0.5), "ms", Target.Median, decimals: 1);
        Report("  99th percentile", meter.Work(0.99), "ms", Target.Slowest, decimals: 1);
        // The rate is in frames per second, so 500 would give 2 ms.
        Report("  with presenting: median", 1000 / meter.Rate, "ms", decimals: 1);
        Report("  processor time of all threads: mean", meter.Processor, "ms", decimals: 1);
        Report("  allocated by drawing: median", meter.DrawBytes, "bytes");
    }

    async Task Play(WindowedGame game, FrameMeter meter)
    {
        Prepare(game);
        await game.EnterLevel(LevelID);
        var level = game.Get<LevelModel>();
        // Only cells that hold a block count, so the check below compares filled cells and not all
        // slots.
        var cells = level.GetObjects<IExtractSlot>().Where(cell => cell.Block != null).ToList();
        if (cells.Count != CellCount)
            throw new InvalidOperationException("Another level than the crowded one was loaded");
        meter.Start();
        while (level.Locked == LockedValue.None)
        {
            // Takes the first cell whose block can leave and does not match it yet. If there is
            // none, no tap is sent, but the wait below still keeps the pace.
            if (cells.Find(cell => cell.CanExtract && !cell.IsMatch(cell.Block!)) is { } next)
                Click(game, next);
            await game.Loop.Delay(FramesPerTap / 60f);
            _moves = level.UserProcesses;
        }
        // Reached only when the level locks, by a win or otherwise. Frames after that would no
        // longer show play, so the run fails.
        throw new InvalidOperationException($"The level ended with {level.Locked} during the measurement");
    }

    /// <summary>
    /// Finds the cell's view, projects its world position to a point in the window, and posts move,
    /// press and release there. The cell must have a view.
    /// </summary>
    static void Click(WindowedGame game, IExtractSlot cell)
    {
        var views = game.Get<ViewManager>();
        var at = views.Scene.View.ToViewPoint(views.FindView<GraphObjectView>(cell)!.Object.WorldPosition());
        foreach (var kind in (ReadOnlySpan<PointerKind>)[PointerKind.Move, PointerKind.Down, PointerKind.Up])
            game.Loop.Input.Post(new PointerEvent(kind, at));
    }
}

sealed class WideFrameFigure : FrameFigure
{
    protected override string Subject => "40 containers at 1920 × 1080";
    protected override bool IsWide => true;
}

/// <summary>Measures the frames of a picture of 400 cells.</summary>
sealed class PictureFigure : FrameFigure
{
    protected override string Subject => "400 picture cells";
    protected override int LevelID => WindowedGame.PictureLevelID;
    /// <summary>
    /// Must equal the number of filled cells in the level, or Play throws before it measures.
    /// </summary>
    protected override int CellCount => 400;
}

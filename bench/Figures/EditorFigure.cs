/*
 * Measures editor frames while a scripted action runs in each of them. The base class starts the
 * game, enters the editor and lets a subclass prepare its scene in Prepare, which returns the
 * action for a frame. The meter starts only after that, so the setup stays out of the frame times.
 * EditorFigure also times the saving of 200 containers, then drags in a new level of 40.
 */
using System.Numerics;
using Editor;
using Editor.Document;
using Editor.Library;
using Editor.Viewport;
using Engine.Desktop;
using Kernel.Blocks;

namespace Bench.Figures;

/// <summary>Measures the editor's uncapped frames while the designer does something.</summary>
abstract class EditorFrameFigure(string what) : Figure
{
    const int Frames = 400;

    public override void Measure()
    {
        // A release build has no editor otherwise.
        AppContext.SetSwitch("Loopline.Admin", true);
        var meter = new FrameMeter(Frames);
        WindowedGame.Run(game => Play(game, meter), new FixedClock(), meter);
        Report($"editor frame, {what}: median", meter.Work(0.5), "ms", 16.7, decimals: 1);
        Report("  99th percentile", meter.Work(0.99), "ms", 16.7, decimals: 1);
    }

    /// <summary>Fills the empty level with a grid of containers of 3 × 3 blocks around the origin.</summary>
    protected static void AddContainers(WindowedGame game, int columns, int rows)
    {
        for (var i = 0; i < columns * rows; i++)
        {
            // Integer division centers the grid. With 8 columns and 5 rows, container 0 lies at
            // (-9.6, -4.8) and container 39 at (7.2, 4.8). Container 20 lies exactly at the
            // origin, where the drag begins.
            var place = new Vector2(i % columns - columns / 2, i / columns - rows / 2) * 2.4f;
            game.Get<IUndoManager>()
                .AddAction(
                    new CreateContainerUndo(place, 0, new BlockKey(i % 10, BlockShape.Box), new(3, 3), isEmpty: false)
                );
        }
    }

    /// <summary>Sets the scene, and returns what to do in each frame, given its number.</summary>
    protected abstract Task<Action<int>> Prepare(WindowedGame game);

    async Task Play(WindowedGame game, FrameMeter meter)
    {
        await game.EnterLevel(Tour.First);
        await game.Get<IGameStateGateway>().EnterEditor(new LevelEditorStateParams());
        var act = await Prepare(game);
        meter.Start();
        // The loop has no exit of its own, so the run must be ended from outside. The action comes
        // before the wait, so its input is posted before the next frame.
        for (var frame = 0; ; frame++)
        {
            act(frame);
            await game.Loop.NextFrame();
        }
    }
}

sealed class EditorFigure() : EditorFrameFigure("dragging among 40 containers")
{
    protected override async Task<Action<int>> Prepare(WindowedGame game)
    {
        var library = game.Get<EditorLevelsManager>();
        AddContainers(game, 20, 10);
        await library.SaveAsLevel("Bench", "Large");
        // The action runs six times, three of them to warm up. The task is not awaited, so the
        // time covers what happens before SaveLevel returns.
        Report("saving 200 containers", MedianMilliseconds(3, () => library.SaveLevel().Forget()), "ms", 100);
        game.Get<Editor.Windows.InfoModalWindow>().Hide();

        library.CreateNewLevel();
        AddContainers(game, 8, 5);
        game.Get<PaintManager>().ChangeBrushMode(BrushEditMode.Container);
        await game.Loop.NextFrame();
        var start = game.Get<EditorViewManager>().Display.ToViewPoint(Vector3.Zero);
        game.Loop.Input.Post(new PointerEvent(PointerKind.Down, start));
        // Gives the press a frame of its own before the first move is posted.
        await game.Loop.NextFrame();
        return frame =>
        {
            // By frame 30 the drag must have selected something. Otherwise the figure would time
            // an idle editor.
            if (frame == 30 && game.Get<SelectObjectsContext>().Count == 0)
                throw new InvalidOperationException("Nothing is being dragged");
            // Each axis stays within 150 of the start, and frame 0 is at (0, 150). The different
            // divisors keep the path from being a plain circle.
            game.Loop.Input.Post(
                new PointerEvent(
                    PointerKind.Move,
                    start + 150 * new Vector2(MathF.Sin(frame / 9f), MathF.Cos(frame / 13f))
                )
            );
        };
    }
}

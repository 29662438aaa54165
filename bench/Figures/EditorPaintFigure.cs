/*
 * Times the flipping of 40 containers, then measures frames in which the pointer paints one slot
 * after another. Prepare presses the pointer once, and the action it returns sends only moves, so
 * the painting is one long stroke.
 */
using System.Numerics;
using Editor.Clipboard;
using Editor.Document;
using Editor.Library;
using Editor.Viewport;

namespace Bench.Figures;

sealed class EditorPaintFigure() : EditorFrameFigure("painting across 40 containers")
{
    protected override async Task<Action<int>> Prepare(WindowedGame game)
    {
        var (views, editor) = (game.Get<EditorViewManager>(), game.Get<LevelModelEditor>());
        game.Get<EditorLevelsManager>().CreateNewLevel();
        AddContainers(game, 8, 5);
        await game.Loop.NextFrame();
        Report("flipping 40 containers, with their views", MedianMilliseconds(5, Flip), "ms", 100);

        game.Get<PaintManager>().ChangeBrushMode(BrushEditMode.ColorContainer);
        game.Loop.Input.Post(new PointerEvent(PointerKind.Down, views.Display.ToViewPoint(Vector3.Zero)));
        await game.Loop.NextFrame();
        // The revision is read after the press had its frame, so a later change shows that the
        // moves paint.
        var (slots, revision) = (editor.LevelData.CellSlots, editor.Revision);

        // Each frame reaches another slot, and gives it a color that it does not have.
        return frame =>
        {
            if (frame == 30 && editor.Revision == revision)
                throw new InvalidOperationException("Nothing is being painted");
            var slot = slots[frame % slots.Count];
            // Color 3 becomes 4, and 9 wraps to 0. The color is set before the move that uses it
            // is posted.
            game.Get<PaintBlockContext>().Color = (slot.Color + 1) % 10;
            var place = views.FindView<Kernel.Animations.GraphObjectView>(slot.ID)!.Object.WorldPosition();
            game.Loop.Input.Post(new PointerEvent(PointerKind.Move, views.Display.ToViewPoint(place)));
        };

        // No frame passes between the timed runs, so Flip ticks the editor and then the views
        // itself. Ten runs are an even number of flips, which restores the layout.
        void Flip()
        {
            game.Get<IUndoManager>().AddAction(new LevelFlipUndo(flipX: true, flipY: false));
            editor.LateTick(0);
            views.LateTick(0);
        }
    }
}

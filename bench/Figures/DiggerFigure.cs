/*
 * Brings the digger event to its last stage and times single digs there, each followed by one step
 * of the host. The tutorials are switched off and the info window is marked as shown before the
 * event opens. Dig then takes its cells from a queue that is filled once.
 */
using Game.Events.Digger;
using Game.Tutorials;

namespace Bench.Figures;

/// <summary>Measures a click on the largest field and the frame that saves it, without drawing.</summary>
sealed class DiggerFigure : Figure
{
    public override void Measure()
    {
        using var game = new EventGame(typeof(DiggerModel), DiggerPlay.Row, project =>
            project.Get<TutorialSwitch>().IsEnabled = false
        );
        game.StartAtHome(37).WaitForWindow();
        game.CloseWindows();
        game.Score(200);
        var digger = game.Host.Digger;
        digger.Record.InfoWindowShow = true;
        // With 5 stages the loop ends at index 4. It relies on SkipStage to raise StageIndex.
        while (digger.Record.StageIndex < digger.CurrentLoopConfig.Count - 1)
            digger.SkipStage();
        digger.Show("bench");
        game.Host.Step(90);

        var field = game.Host.Find<DiggerMainWindow>().FieldPanel;
        // MedianMilliseconds(20, Dig) digs 40 times, so the queue needs at least 40 cells or
        // Dequeue throws. One closed gem cell is held back.
        var cells = new Queue<Position2Int>(
            digger.FieldSize.Cells().Except(digger.ClosedCells(DiggerFieldObjectType.Gem).Take(1))
        );
        Report("digger: one dig on the largest field, with its save", MedianMilliseconds(20, Dig), "ms", 5, 2);

        void Dig()
        {
            field.GetCellUI(cells.Dequeue())!.Press();
            game.Host.Step();
        }
    }
}

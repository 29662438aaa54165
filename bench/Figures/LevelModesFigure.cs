/*
 * Times a round trip from home into a steps-limit level and back, then makes 100 more trips and
 * reports the growth of the managed heap in percent.
 */
using Game.Events.StepsLimit;
using Game.Lives;
using Game.Tutorials;

namespace Bench.Figures;

sealed class LevelModesFigure : Figure
{
    public override void Measure()
    {
        using var game = new EventGame(typeof(StepsLimitModel), """{"Type": "StepsLimit"}""").StartAtHome(68);
        game.Host.Get<TutorialSwitch>().IsEnabled = false;
        game.WaitForWindow();
        game.CloseWindows();

        Report("from home into a mode level and back, without drawing", MedianMilliseconds(5, Trip), "ms");
        // Read after the timed trips, so that what they load once is not counted as growth. A heap
        // going from 50 to 52 MB gives 104 - 100 = 4 %.
        var before = Tour.HeapSize();
        for (var i = 0; i < 100; i++)
            Trip();
        Report(
            "managed heap after 100 more trips into a mode level",
            100.0 * Tour.HeapSize() / before - 100,
            "%",
            5,
            decimals: 1
        );

        // Restores lives and empties the recorded lines and transactions, which would otherwise
        // pile up in the heap figure.
        void Trip()
        {
            ((StepsLimitModel)game.Model!).PlayLevel();
            game.Host.WaitForModeLevel();
            game.Host.Get<LivesManager>().RecoverLives();
            game.Player.GoHome();
            game.Host.Lines.Clear();
            game.Transactions.Clear();
        }
    }
}

/*
 * Checks what remains after a level is won: the growth of the managed heap over many seamless
 * moves to the next level, and the processor use of the waiting win screen. The heap part comes
 * first and disposes its player before the windowed game starts.
 */
using Game.Core.UI;
using Kernel.Configs;
using Kernel.Level;

namespace Bench.Figures;

sealed class EndingFigure : Figure
{
    public override void Measure()
    {
        MeasureSeamlessMoves();
        WindowedGame.Run(MeasureWinScreen);
    }

    static async Task MeasureWinScreen(WindowedGame game)
    {
        await game.EnterLevel(Tour.First);
        game.Get<IProgressionManager>().LevelWin(checkGroup: false); // The first win has no screen.
        game.Get<IGameplayWinLoseManager>().Win("bench").Forget();
        await game.Until(() => game.Loop.Scene.Root.Find<WinScreen>() != null);
        Report("processor use on the waiting win screen", await IdleFigure.ProcessorUse(game), "%", 15);
    }

    static void MeasureSeamlessMoves()
    {
        using var player = new Player();
        player.Get<BalanceConfig>().FtueSettings.SeamlessTransitionLevels.Add(new(0, int.MaxValue));

        // The first moves load each mechanic and fill the bounded logs, which is no leak.
        var before = HeapAfter(player, 300);
        // The same player goes on, so this is the heap after 500 moves in total. A heap of 105
        // against 100 gives 5 percent.
        var after = HeapAfter(player, 200);
        Report("managed heap after 200 more seamless moves", 100.0 * after / before - 100, "%", 5, decimals: 1);
    }

    static long HeapAfter(Player player, int moves)
    {
        for (var i = 0; i < moves; i++)
        {
            player.Get<LevelModel>().ChangeLockedState(LockedValue.Win, withNotifier: true);
            player.UnlockDueFeatures();
            player.WaitForLevel();
            // Emptied after each move, so that collected lines do not count as heap growth.
            player.Host.Lines.Clear();
        }
        return Tour.HeapSize();
    }
}

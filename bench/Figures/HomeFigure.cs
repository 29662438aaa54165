/*
 * Measures frames of the home screen with a generated stage of 1,000 blocks, and how the managed
 * heap grows over repeated trips home. The frame figures differ in how many blocks arrive and in
 * the window size. Play enters a level first, replaces the stage file and sets the progress, and
 * only then goes home and starts the meter.
 */
using Engine.Desktop;
using Game.Meta.Building;

namespace Bench.Figures;

/// <summary>Measures uncapped frames of the home screen with a stage of 1,000 blocks.</summary>
/// <param name="riding">The number of blocks that arrive during the measurement.</param>
abstract class HomeFrameFigure(int riding, bool isWide = false) : Figure
{
    const int Frames = 900,
        Side = 10;

    public override void Measure()
    {
        var meter = new FrameMeter(Frames);
        WindowedGame.Run(game => Play(game, meter), new FixedClock(), meter, isWide: isWide);
        // The wide window has looser targets: a median of 4 ms instead of 3, and 12 instead of 8
        // for the slowest frames.
        var (size, median, slowest) = isWide ? (" at 1920 × 1080", 4, 12) : ("", 3, 8);
        var what = $"frame of home{size} with 1,000 blocks, {riding} arriving: median";
        Report(what, meter.Work(0.5), "ms", median, decimals: 1);
        Report("  99th percentile", meter.Work(0.99), "ms", slowest, decimals: 1);
        Report("  allocated by drawing: median", meter.DrawBytes, "bytes");
    }

    async Task Play(WindowedGame game, FrameMeter meter)
    {
        await game.EnterLevel(Tour.First);
        // Fills a cube of 10 × 10 × 10, with the second coordinate changing slowest. Block 123
        // lies at (3, 1, 2) and has color 2.
        var cube = Enumerable
            .Range(0, Side * Side * Side)
            .Select(i => new GridElement(
                new(i % Side, i / Side / Side, i / Side % Side),
                0,
                (MetaBuildingFormColor)(i % 11)
            ));
        File.WriteAllText(game.Get<Content>().PathOf("stages/House.json"), new GridData([.. cube]).ToJson());
        // With 60 riding, progress starts at 939 and the call below adds 60. It ends at 999 in
        // each figure, one short of the 1,000 blocks.
        game.Get<IProfileManager>().Get<MetaBuildingProfile>().BuildingProgress = 999 - riding;
        await game.Get<IGameStateGateway>().EnterMeta();
        game.Get<MetaBuildingManager>().AddedProgressCheat(riding);
        meter.Start();
        // The condition is never true, so Play only keeps the game running until the run is ended
        // from outside.
        await game.Loop.Until(() => false);
    }
}

sealed class HomeFigure() : HomeFrameFigure(0);

sealed class HomeRideFigure() : HomeFrameFigure(60);

sealed class WideHomeFigure() : HomeFrameFigure(60, isWide: true);

sealed class HomeHeapFigure : Figure
{
    public override void Measure()
    {
        using var player = Player.AtHome();
        // Must run before the second call, because both use the same player: 5 trips, then 45
        // more, make 50.
        var before = HeapAfter(5);
        Report(
            "managed heap after 50 trips home, above that after 5",
            100.0 * HeapAfter(45) / before - 100,
            "%",
            5,
            decimals: 1
        );

        long HeapAfter(int trips)
        {
            for (var i = 0; i < trips; i++)
            {
                // Refills the lives before each level, so that the trips cannot use them up.
                player.Host.Get<Game.Lives.LivesManager>().RecoverLives();
                player.WaitForLevel();
                player.GoHome();
                player.Host.Pixels();
                player.Host.Lines.Clear();
            }
            return Tour.HeapSize();
        }
    }
}

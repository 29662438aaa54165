/*
 * Puts points on the blocks of the frame measurement it inherits, by having the score factory
 * create them from a config made in Prepare.
 */
using Game.Events.Cascades;
using Game.Score;

namespace Bench.Figures;

/// <summary>Measures the frames of the crowded level with a point on every block.</summary>
sealed class CascadesFigure : FrameFigure
{
    protected override string Subject => "360 blocks with points";

    protected override void Prepare(WindowedGame game)
    {
        // Both ends of the range are CellCount for each difficulty, so the number of points does
        // not depend on the level's difficulty.
        var config = new CascadesStrategyConfig
        {
            ID = "bench",
            ScoreReference = new("3f8a61d2c7b94e05a1d6e92b70c4f358"),
            PointsPerLevel =
            [
                .. Enum.GetValues<Difficulty>()
                    .Select(kind => new CascadesStrategyConfig.PointsRange(kind, new(CellCount, CellCount))),
            ],
        };
        game.Get<ScoreFactory>().CreateAll([config], new());
    }
}

using Kernel.Level;
using Levels.Judging;
using Levels.Search;

namespace Levels.Ideas;

/// <summary>
/// Brings blocks home from the start whose way decides nothing, so that a level ends soon after its last decision.
/// </summary>
sealed class Trimming(LevelData level)
{
    const int Steps = 150,
        FewGames = 8,
        Games = 180,
        SearchLimit = 600,
        Sure = 95,
        FewHasty = 40,
        FewThoughtless = 25,
        Noise = 8;

    const double KeptStakes = 0.8;

    readonly BlockExchange _exchange = new(level);

    /// <summary>Returns the shortened level and its cost.</summary>
    public (LevelData Level, double Cost) Run(int seed)
    {
        var random = new Random(seed);
        var blocks = _exchange.Blocks;
        var best = (byte[])blocks.Clone();
        var start = Judge.Of(level, Games);
        var least = CostOf(start);
        // A shorter level must not leave its players without a word more often.
        var silence = RateSilence();
        var (_, lures, last) = WeighLures();
        for (var step = 0; step < Steps; step++)
        {
            for (var times = random.Next(1, 4); times > 0; times--)
                BringHome(random);
            if (
                !blocks.AsSpan().SequenceEqual(best)
                && _exchange.IsSound()
                && Rating.Rate(_exchange.Plan, _exchange.Plan.SlotCount, Bot.Thoughtful, FewGames, seed: 1) == 100
                && Judge.Of(_exchange.Apply(blocks), Games) is var verdict
                && Keeps(start, verdict)
                && CostOf(verdict) is var cost
                && cost < least
                && RateSilence() <= silence
                && WeighLures() is var now
                && now.Lures >= lures
                && now.Last >= last
            )
                (best, least) = ((byte[])blocks.Clone(), cost);
            else
                best.CopyTo(blocks, 0);
        }
        return (_exchange.Apply(best), least);
    }

    /// <summary>Exchanges two blocks so that at least one comes home and none leaves its home.</summary>
    void BringHome(Random random)
    {
        const int Tries = 50;
        var (blocks, targets) = (_exchange.Blocks, _exchange.Plan.Targets);
        for (var left = Tries; left > 0; left--)
        {
            var (one, other) = (Pick(), Pick());
            if (
                blocks[one] == blocks[other]
                || blocks[one] == targets[one]
                || blocks[other] == targets[other]
                || blocks[one] != targets[other] && blocks[other] != targets[one]
            )
                continue;
            (blocks[one], blocks[other]) = (blocks[other], blocks[one]);
            return;
        }

        int Pick()
        {
            var container = _exchange.Cells[random.Next(_exchange.Cells.Count)];
            return container[random.Next(container.Length)];
        }
    }

    (double Taps, double Lures, double Last) WeighLures() => Growth.FindLures(_exchange.Plan, games: 3, SearchLimit);

    int RateSilence() => Rating.RateSilence(_exchange.Plan, _exchange.Plan.SlotCount, Bot.Careful, FewGames, seed: 1);

    /// <summary>Counts the taps, and those at the end that decide nothing twice more.</summary>
    static double CostOf(Verdict verdict) => verdict.Taps + 2 * verdict.Tail;

    /// <summary>Whether a shorter level asks as much of its players.</summary>
    static bool Keeps(Verdict start, Verdict now) =>
        now.Rating.Thoughtful >= Sure
        && now.Rating.Careful <= start.Rating.Careful + Noise
        && now.Rating.Hasty <= Math.Max(start.Rating.Hasty, FewHasty) + Noise
        && now.Rating.Thoughtless <= Math.Max(start.Rating.Thoughtless, FewThoughtless) + Noise
        && now.Stakes * now.Taps >= KeptStakes * start.Stakes * start.Taps;
}

using Kernel.Level;
using Levels.Search;

namespace Levels.Making;

/// <summary>A level that can be won, with as much room on its conveyor as its place in the curve asks for.</summary>
sealed record Candidate(LevelData Level, BoardPlan Plan, int Taps)
{
    const int MostSeats = 40, Patience = 400, Games = 60;

    /// <summary>From a tenth of the conveyor's cells to all of them: fewer places look empty, more don't fit round the corners.</summary>
    const float LeastDensity = 0.33f, Density = 1.2f;

    const int EnoughForAll = 97;

    public Rating Rating { get; private init; }

    /// <summary>How far it is from what was asked for.</summary>
    public float Cost { get; private init; }

    public static Candidate? Make(Recipe recipe, int seed)
    {
        if (new Draft(recipe, seed).Complete() is not { } level) return null;
        var plan = new BoardPlan(LevelFile.Build(LevelData.Parse(level.ToText())));
        if (Solver.FindLeastSeats(plan, Patience) is not { } least) return null;
        if (Rating.Rate(plan, MostSeats, Players.Hasty, Games, seed) < EnoughForAll) return null;

        // One place may be taken away later.
        var segments = level.ConveyorSegments.Count;
        var (from, to) = (Math.Max(least + 1, (int)MathF.Ceiling(segments * LeastDensity)), (int)(segments * Density));
        var (seats, nearest) = (0, int.MaxValue);
        for (var count = from; count <= to; count++)
        {
            var wins = Rating.Rate(plan, count, Players.Hasty, Games, seed);
            if (Math.Abs(wins - recipe.Wins) < nearest) (seats, nearest) = (count, Math.Abs(wins - recipe.Wins));
            if (wins >= recipe.Wins) break;
        }
        if (seats == 0 || Solver.Solve(plan, seats, Patience) is not { } way) return null;
        level.AmountSlots = seats;
        return new(level, plan, way.Count) { Cost = nearest };
    }

    /// <summary>Judges it once more with new games: of many candidates the best one owes something to luck.</summary>
    public Candidate Judge(Recipe recipe, int games)
    {
        const int FewTaps = 8, ManyTaps = 25, Gap = 35, Sure = 93, SureIfHard = 70;

        var rating = Rating.Of(Plan, Level.AmountSlots, games, seed: recipe.Number);
        float cost = Math.Abs(rating.Hasty - recipe.Wins);
        cost += Math.Max(0, (recipe.IsHard ? SureIfHard : Sure) - rating.Careful);
        if (recipe.Number > 5)
        {
            cost += 0.3f * Math.Max(0, rating.Thoughtless + Gap - rating.Hasty);
            cost += 2 * Math.Max(0, Math.Max(FewTaps - Taps, Taps - ManyTaps));
        }
        return this with { Rating = rating, Cost = cost };
    }
}

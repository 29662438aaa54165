using Kernel.Level;
using Levels.Search;

namespace Levels.Making;

/// <summary>A level that can be won, with as much room on its conveyor as its place in the curve asks for.</summary>
/// <param name="Way">One way to win.</param>
sealed record Candidate(LevelData Level, BoardPlan Plan, List<Move> Way)
{
    const int MostSeats = 40,
        Patience = 400,
        Games = 50,
        EnoughForAll = 97,
        FarOff = 10;

    /// <summary>
    /// Places for each segment: a sparse conveyor looks empty and is slow to take blocks, a dense one has no room in its corners.
    /// </summary>
    const float LeastDensity = 0.35f,
        GoodDensity = 0.55f,
        MostDensity = 1.2f;

    public Rating Rating { get; private init; }

    /// <summary>How far it is from what was asked for.</summary>
    public float Cost { get; private init; }

    public static Candidate? Make(Recipe recipe, int seed)
    {
        if (new Draft(recipe, seed).Complete() is not { } level)
            return null;
        var plan = new BoardPlan(LevelFile.Build(LevelData.Parse(level.ToText())));
        if (Solver.FindLeastSeats(plan, Patience) is not { } least)
            return null;
        if (Rating.Rate(plan, MostSeats, Players.Hasty, Games, seed) < EnoughForAll)
            return null;

        // One place may be taken away later.
        var segments = level.ConveyorSegments.Count;
        var (seats, cost) = (0, float.MaxValue);
        for (var count = Math.Max(least + 1, (int)(segments * LeastDensity)); count <= segments * MostDensity; count++)
        {
            var hasty = Rating.Rate(plan, count, Players.Hasty, Games, seed);
            var costHere = CostOf(
                recipe,
                Rating.Rate(plan, count, Players.Thoughtless, Games, seed),
                hasty,
                (float)count / segments
            );
            if (costHere < cost)
                (seats, cost) = (count, costHere);
            if (hasty > recipe.Wins + FarOff)
                break;
        }
        if (seats == 0 || Solver.Solve(plan, seats, Patience) is not { } way)
            return null;
        level.AmountSlots = seats;
        return new(level, plan, way) { Cost = cost };
    }

    /// <summary>Judges it once more with new games: of many candidates the best one owes something to luck.</summary>
    public Candidate Judge(Recipe recipe, int games)
    {
        const int FewTaps = 8,
            ManyTaps = 25,
            Sure = 93,
            SureIfHard = 70,
            MostJoy = 8;

        var rating = Rating.Of(Plan, Level.AmountSlots, games, seed: recipe.Number);
        var cost = CostOf(
            recipe,
            rating.Thoughtless,
            rating.Hasty,
            (float)Level.AmountSlots / Level.ConveyorSegments.Count
        );
        cost += Math.Max(0, (recipe.IsHard ? SureIfHard : Sure) - rating.Careful);
        if (!recipe.IsEarly)
        {
            cost += 2 * Math.Max(0, Math.Max(FewTaps - Way.Count, Way.Count - ManyTaps));
            cost -= Math.Min(MostJoy, CountJoys());
        }
        return this with { Rating = rating, Cost = cost };
    }

    /// <summary>After the first levels it shall make a difference whether the player thinks.</summary>
    static float CostOf(Recipe recipe, int thoughtless, int hasty, float density)
    {
        const int Gap = 35;

        var cost = Math.Abs(hasty - recipe.Wins) + 40 * Math.Max(0, GoodDensity - density);
        return recipe.IsEarly ? cost : cost + 0.4f * Math.Max(0, thoughtless + Gap - hasty);
    }

    /// <summary>
    /// Taps that bring home more than they took: blocks that waited on the conveyor rush in, or several trays leave at once.
    /// </summary>
    int CountJoys()
    {
        var (board, joys) = (new Board(Plan, Level.AmountSlots), 0);
        foreach (var move in Way)
        {
            var (riding, trays) = (board.Riding, board.TraysLeft);
            board.Tap(move);
            if (board.Riding < riding)
                joys++;
            if (board.TraysLeft < trays - 1)
                joys++;
        }
        return joys;
    }
}

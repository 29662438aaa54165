namespace Levels.Search;

/// <summary>A best-first search for a solution that does not depend on timing.</summary>
static class Solver
{
    const int MaxSlots = 40;

    /// <returns>The moves, or <c>null</c> if none were found within the limit.</returns>
    public static List<Move>? Solve(BoardPlan plan, int slotCount, int searchLimit = 3000)
    {
        var start = new Step(new(plan, slotCount), null, default);
        var open = new PriorityQueue<Step, int>([(start, 0)]);
        var known = new HashSet<ulong> { start.Board.Hash };
        var moves = new List<Move>();
        for (; searchLimit > 0 && open.TryDequeue(out var step, out _); searchLimit--)
        {
            step.Board.CollectMoves(moves);
            foreach (var move in moves)
            {
                var next = new Step(new(step.Board), step, move);
                next.Board.Tap(move);
                if (next.Board.DependedOnTiming || next.Board.IsJammed)
                    continue;
                if (next.Board.IsWon)
                    return next.Trace();
                if (known.Add(next.Board.Hash))
                    open.Enqueue(next, next.Board.Disorder);
            }
        }
        return null;
    }

    /// <summary>Returns the smallest number of conveyor slots for which a solution is found.</summary>
    public static int? FindMinSlots(BoardPlan plan, int searchLimit)
    {
        var (low, high) = (1, MaxSlots);
        if (Solve(plan, high, searchLimit) == null)
            return null;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (Solve(plan, middle, searchLimit) != null)
                high = middle;
            else
                low = middle + 1;
        }
        return high;
    }

    sealed record Step(Board Board, Step? Before, Move Move)
    {
        public List<Move> Trace()
        {
            var moves = new List<Move>();
            for (var step = this; step.Before != null; step = step.Before)
                moves.Add(step.Move);
            moves.Reverse();
            return moves;
        }
    }
}

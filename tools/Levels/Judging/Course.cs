using Levels.Search;

namespace Levels.Judging;

/// <summary>What a thoughtful player meets on the way through a level.</summary>
/// <param name="Taps">How many taps it takes, or 0 if the level is lost.</param>
/// <param name="Doubts">At how many of them a wrong move would lose. Moves that deliver something or look best count most.</param>
/// <param name="Last">When the last of these comes, in percent of the taps.</param>
/// <param name="EndsWithTrap">Whether the solved level can still be lost, by a group that fills the conveyor.</param>
/// <param name="Borrows">Whether correct blocks must be taken out again, which few players think of.</param>
readonly record struct Course(int Taps, double Doubts, double Last, bool EndsWithTrap, bool Borrows)
{
    const int LongestGame = 60,
        FewContainers = 3,
        SearchLimit = 250;

    /// <summary>The share of wrong moves from which on a tap needs a thought.</summary>
    const double Doubtful = 0.2;

    public static Course Of(BoardPlan plan)
    {
        var board = new Board(plan, plan.SlotCount);
        var random = new Random(1);
        var moves = new List<Move>();
        var known = new Dictionary<ulong, bool>();
        var (taps, doubts, last, endsWithTrap, borrows) = (0, 0.0, 0, false, false);
        while (taps < LongestGame && Bot.Thoughtful.TryChoose(board, random, out var choice))
        {
            taps++;
            board.CollectMoves(moves);
            endsWithTrap |= IsLateTrap(board, moves);
            borrows |= !moves.Exists(move => move.Cell == choice.Cell);
            var doubt = moves.Count > 1 ? Weigh(board, moves, known) : 0;
            doubts += doubt;
            if (doubt >= Doubtful)
                last = taps;
            board.Tap(choice);
        }
        return board.IsWon ? new(taps, doubts, 100.0 * last / taps, endsWithTrap, borrows) : default;
    }

    /// <summary>Whether few containers are left, but a group that none of them wants now would fill the conveyor.</summary>
    public static bool IsLateTrap(Board board, List<Move> moves) =>
        board.ContainersLeft <= FewContainers
        && moves.Exists(move => move.Count >= board.FreeSlots && board.CountPlaces(move.Kind) == 0);

    /// <summary>Returns how likely a player is to lose the level with his next tap, from 0 to 1.</summary>
    static double Weigh(Board board, List<Move> moves, Dictionary<ulong, bool> known)
    {
        const double Best = 2,
            Useful = 1,
            Useless = 0.5;
        var tempting = Bot.Careful.FindBest(board);
        var wrong = 0.0;
        foreach (var move in moves)
        {
            var next = new Board(board);
            next.Tap(move);
            if (!known.TryGetValue(next.Hash, out var isLost))
                known.Add(next.Hash, isLost = IsLost(next));
            if (isLost)
                wrong +=
                    tempting.Contains(move) ? Best
                    : board.CountPlaces(move.Kind) > 0 ? Useful
                    : Useless;
        }
        return Math.Min(1, wrong / moves.Count);
    }

    /// <summary>Whether no taps can win any more. Returns <c>false</c> if there are too many to try.</summary>
    static bool IsLost(Board start)
    {
        var open = new PriorityQueue<Board, int>([(start, 0)]);
        var seen = new HashSet<ulong> { start.Hash };
        var moves = new List<Move>();
        for (var left = SearchLimit; left > 0; left--)
        {
            if (!open.TryDequeue(out var board, out _))
                return true;
            if (board.IsWon)
                return false;
            if (board.IsLost)
                continue;
            board.CollectMoves(moves, borrows: true);
            foreach (var move in moves)
            {
                var next = new Board(board);
                next.Tap(move);
                if (seen.Add(next.Hash))
                    open.Enqueue(next, next.Disorder);
            }
        }
        return false;
    }
}

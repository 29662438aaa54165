namespace Levels.Search;

/// <summary>Chooses one of several moves.</summary>
delegate Move Player(Board board, List<Move> moves, Random random);

/// <summary>Three simulated players by which levels are rated.</summary>
static class Players
{
    /// <summary>Taps a random misplaced group.</summary>
    public static Move Thoughtless(Board board, List<Move> moves, Random random) => moves[random.Next(moves.Count)];

    /// <summary>Taps the group with the most blocks that can be delivered now.</summary>
    public static Move Hasty(Board board, List<Move> moves, Random random) =>
        Best(moves, random, move => -Math.Min(move.Count, board.CountPlaces(move.Kind)));

    /// <summary>Looks one move ahead.</summary>
    public static Move Careful(Board board, List<Move> moves, Random random)
    {
        var after = new Board(board);
        return Best(moves, random, move =>
        {
            after.CopyFrom(board);
            after.Tap(move);
            return after.IsJammed || after is { FreeSlots: 0, IsWon: false } ? int.MaxValue : after.Disorder;
        });
    }

    static Move Best(List<Move> moves, Random random, Func<Move, int> costOf)
    {
        var best = moves[0];
        var least = int.MaxValue;
        var equals = 0;
        foreach (var move in moves)
        {
            var cost = costOf(move);
            if (cost > least)
                continue;
            if (cost < least)
                (least, equals) = (cost, 0);
            if (random.Next(++equals) == 0)
                best = move;
        }
        return best;
    }
}

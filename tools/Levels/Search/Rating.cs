namespace Levels.Search;

/// <summary>How often each of the three players wins, in percent.</summary>
readonly record struct Rating(int Thoughtless, int Hasty, int Careful)
{
    const int LongestGame = 150;

    public static Rating Of(BoardPlan plan, int slotCount, int games, int seed = 1) =>
        new(
            Rate(plan, slotCount, Players.Thoughtless, games, seed),
            Rate(plan, slotCount, Players.Hasty, games, seed),
            Rate(plan, slotCount, Players.Careful, games, seed)
        );

    public static int Rate(BoardPlan plan, int slotCount, Player player, int games, int seed)
    {
        var random = new Random(seed);
        var start = new Board(plan, slotCount);
        var moves = new List<Move>();
        var won = 0;
        var board = new Board(start);
        for (var game = 0; game < games; game++)
        {
            board.CopyFrom(start);
            for (var taps = 0; taps < LongestGame && !board.IsWon; taps++)
            {
                board.CollectMoves(moves);
                if (moves.Count == 0)
                    break;
                board.Tap(player(board, moves, random));
            }
            if (board.IsWon)
                won++;
        }
        return (int)MathF.Round(100f * won / games);
    }

    public override string ToString() => $"{Thoughtless} / {Hasty} / {Careful} %";
}

using Levels.Search;

namespace Levels.Judging;

/// <summary>
/// What a tap decides: how often an ordinary player, who looks one tap ahead and errs in every fifth, wins after the
/// best and after the worst of the options.
/// </summary>
readonly record struct Stakes(int Options, float Best, float Worst)
{
    const int Games = 14,
        GlanceGames = 4,
        LongestGame = 80,
        Errs = 5,
        FewestOptions = 3;
    const float Difference = 0.5f;

    /// <summary>Whether there is a choice and part of it loses.</summary>
    public bool Matter => Options >= FewestOptions && Best - Worst >= Difference;

    public static Stakes Of(Board board, List<Move> moves, Random random)
    {
        if (moves.Count < FewestOptions)
            return new(moves.Count, 1, 1);
        var trial = new Trial(board);
        var wins = moves.ConvertAll(move => trial.Play(board, move, GlanceGames, random));
        if (wins.TrueForAll(count => count == GlanceGames) || wins.TrueForAll(count => count == 0))
            return new(moves.Count, wins[0] > 0 ? 1 : 0, wins[0] > 0 ? 1 : 0);
        var rest = Games - GlanceGames;
        var (best, worst) = (wins.IndexOf(wins.Max()), wins.IndexOf(wins.Min()));
        return new(
            moves.Count,
            (float)(wins[best] + trial.Play(board, moves[best], rest, random)) / Games,
            (float)(wins[worst] + trial.Play(board, moves[worst], rest, random)) / Games
        );
    }

    /// <summary>Plays on from a position, with boards that are used again and again.</summary>
    sealed class Trial(Board board)
    {
        readonly Board _start = new(board),
            _now = new(board);
        readonly List<Move> _moves = [];

        /// <summary>Returns how often the ordinary player wins after a move.</summary>
        public int Play(Board from, Move move, int games, Random random)
        {
            _start.CopyFrom(from);
            _start.Tap(move);
            var won = 0;
            for (var game = 0; game < games; game++)
            {
                _now.CopyFrom(_start);
                for (var taps = 0; taps < LongestGame && !_now.IsWon && !_now.IsLost; taps++)
                {
                    _now.CollectMoves(_moves);
                    if (_moves.Count == 0)
                        break;
                    _now.Tap(random.Next(Errs) == 0 ? _moves[random.Next(_moves.Count)] : Choose(random));
                }
                if (_now.IsWon)
                    won++;
            }
            return won;
        }

        Move Choose(Random random)
        {
            var (best, least) = (_moves[0], int.MaxValue);
            foreach (var move in _moves)
            {
                var after = _now.Imagine();
                after.Tap(move);
                // Ties are broken at random.
                var worry = Foresight.WorryOf(after) * 8 + random.Next(8);
                after.Release();
                if (worry < least)
                    (least, best) = (worry, move);
            }
            return best;
        }
    }
}

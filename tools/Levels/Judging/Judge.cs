using Kernel.Level;
using Levels.Making.Ingredients;
using Levels.Search;

namespace Levels.Judging;

/// <summary>
/// Judges levels by playing them on a <see cref="Board"/>, which foresees the game exactly except for the growth of
/// plague. Several levels can be judged in parallel.
/// </summary>
static class Judge
{
    const int Games = 200,
        GamesPerWeighed = 60,
        LongestGame = 150,
        Noise = 20;

    /// <summary>
    /// The players who show whether something matters, each with the share of the games that it plays. The further they look, the
    /// slower they are.
    /// </summary>
    static readonly (Bot Bot, int Share)[] Players =
    [
        (Bot.Hasty, 1),
        (Bot.Careful, 2),
        (Bot.Seeing(2), 4),
        (Bot.Thoughtful, 4),
    ];

    /// <summary>Rates a level and weighs its taps.</summary>
    public static Verdict Of(LevelData level, int games = Games, int seed = 1)
    {
        var plan = BoardPlan.Of(level);
        return Weigh(plan, Math.Max(1, games / GamesPerWeighed), seed) with { Rating = Rating.Of(plan, games, seed) };
    }

    /// <summary>Also finds out which mechanics matter.</summary>
    public static Verdict OfAll(LevelData level, int games = Games, int seed = 1)
    {
        var verdict = Of(level, games, seed);
        var mechanics = new Dictionary<Ingredient, bool>();
        foreach (var ingredient in Ingredient.Removable)
            if (ingredient.Without(level) is { } simpler)
                mechanics.Add(ingredient, Differ(level, simpler, games, seed));
        return verdict with { Mechanics = mechanics };
    }

    /// <summary>Whether one of two levels is clearly easier for some player.</summary>
    public static bool Differ(LevelData one, LevelData other, int games, int seed)
    {
        var (first, second) = (BoardPlan.Of(one), BoardPlan.Of(other));
        // Those who count what is missing lose nothing by question marks, but that is a thought, too.
        first.ForgetCounts();
        second.ForgetCounts();
        return Array.Exists(Players, player => Math.Abs(Rate(first, player) - Rate(second, player)) >= Noise);

        int Rate(BoardPlan plan, (Bot Bot, int Share) player) =>
            Rating.Rate(plan, plan.SlotCount, player.Bot, Math.Max(1, games / player.Share), seed);
    }

    /// <summary>Finds out which taps matter in games of the thoughtful player.</summary>
    public static Verdict Weigh(BoardPlan plan, int games, int seed)
    {
        var random = new Random(seed);
        var played = Enumerable.Range(0, games).Select(_ => Weigh(new(plan, plan.SlotCount), random)).ToList();
        var won = played.FindAll(game => game.IsWon);
        return new(default(Rating))
        {
            Stakes = 100f * played.Sum(game => game.Weighty) / Math.Max(1, played.Sum(game => game.Taps)),
            Taps = (float)(won.Count > 0 ? won : played).Average(game => game.Taps),
            Tail = (float)played.Average(game => game.Tail),
        };
    }

    /// <summary>Plays a game. Returns its taps, those that matter, and those after the last of these.</summary>
    static (int Taps, int Weighty, int Tail, bool IsWon) Weigh(Board board, Random random)
    {
        var moves = new List<Move>();
        var (taps, weighty, last) = (0, 0, 0);
        for (; taps < LongestGame && !board.IsWon && !board.IsLost; taps++)
        {
            board.CollectMoves(moves);
            if (Stakes.Of(board, moves, random).Matter)
                (weighty, last) = (weighty + 1, taps + 1);
            if (!Bot.Thoughtful.TryChoose(board, random, out var move))
                break;
            board.Tap(move);
        }
        return (taps, weighty, taps - last, board.IsWon);
    }
}

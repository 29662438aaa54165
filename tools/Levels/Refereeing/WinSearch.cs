using Levels.Search;

namespace Levels.Refereeing;

/// <summary>Searches for taps that still win a game, and makes them in it. It may miss some, but what it finds is true.</summary>
sealed class WinSearch(Match match)
{
    const int LongestTry = 80,
        LongestFailure = 14,
        MaxNudges = 3;

    readonly Random _random = new(1);

    /// <param name="tries">How many players to try after the search.</param>
    public bool Run(int tries)
    {
        using (var game = match.Repeat())
        {
            if (game.IsWon || game.IsJammed)
                return game.IsWon;
            if (Solve(game))
                return true;
        }
        for (var i = 0; i < tries; i++)
        {
            using var game = match.Repeat();
            // The search does not know that a correct block may hide a key. A few taps at random may uncover it.
            if (i % 2 == 0)
                for (var taps = i / 2 % MaxNudges; taps >= 0; taps--)
                    TapAnything(game);
            // Some doors open only for blocks that are tapped quickly.
            if (i % 2 == 0 ? Solve(game) : Play(game, isQuick: i % 4 == 1, carelessness: i % 8 < 4 ? 10 : 3))
                return true;
        }
        return false;
    }

    void TapAnything(Match game)
    {
        if (Contestant.ChooseTap(game.Level, _random, borrows: true) is { } slot)
            game.TapAnyway(slot);
    }

    static bool Solve(Match game)
    {
        var plan = new BoardPlan(game.Level);
        var moves = Solver.Solve(plan, plan.SlotCount, searchLimit: 1500)
            ?? Solver.Solve(plan, plan.SlotCount, searchLimit: 3000, borrows: true);
        foreach (var slot in moves?.SelectMany(plan.TapsOf) ?? [])
            game.TapAnyway(slot);
        return game.IsWon;
    }

    /// <param name="carelessness">Every how many taps may take out a block that lies where it belongs.</param>
    bool Play(Match game, bool isQuick, int carelessness)
    {
        var (least, since) = (game.Level.Containers, 0);
        for (var taps = 0; taps < LongestTry && since < LongestFailure && !game.IsWon; taps++, since++)
        {
            var slot = Contestant.ChooseTap(game.Level, _random, borrows: _random.Next(carelessness) == 0)
                ?? Contestant.ChooseTap(game.Level, _random, borrows: true);
            if (slot is { } id)
                game.TapAnyway(id, isQuick ? _random.Next(8, 70) : Match.LongestRest);
            else
                game.GoOn();
            if (game.Level.Containers < least)
                (least, since) = (game.Level.Containers, 0);
        }
        return game.IsWon;
    }
}

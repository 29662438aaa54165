using Levels.Search;

namespace Levels.Proofs;

/// <summary>Finds ways to win, and lets the game itself judge them.</summary>
static class Prover
{
    /// <summary>Frames a second, and seconds by which each tap comes late: the conveyor then stands somewhere else.</summary>
    static readonly (double FrameRate, double Pause)[] Strict = [(60, 0), (30, 0.5), (144, 0), (60, 1.7), (30, 3.1)];
    static readonly (double FrameRate, double Pause)[] Quick = [(20, 0)];

    public static Proof? Find(BoardPlan plan, int seats) =>
        FindTaps(plan, seats) is { } taps && FindTaps(plan, seats - 1) is { } withOneLess
            ? new(taps, withOneLess)
            : null;

    /// <param name="isStrict">Whatever the speed of the machine and of the player; otherwise once each way.</param>
    /// <returns>What went wrong, or nothing.</returns>
    public static string? FindFault(LevelFile file, Proof proof, bool isStrict)
    {
        var seats = file.Read().AmountSlots;
        foreach (var pace in isStrict ? Strict : Quick)
            if (
                (Play(file, seats, proof.Taps, pace) ?? Play(file, seats - 1, proof.TapsWithOneLess, pace)) is { } fault
            )
                return fault;
        return null;
    }

    static string? Play(LevelFile file, int seats, List<int> taps, (double FrameRate, double Pause) pace)
    {
        var level = file.Read();
        level.AmountSlots = seats;
        try
        {
            using var game = new Rehearsal(level, pace.FrameRate, pace.Pause);
            var done = taps.TakeWhile(game.Tap).Count();
            return game.IsWon
                ? null
                : $"Not won with {seats} places at {pace.FrameRate} frames a second, taps {pace.Pause} s late: {done} of {taps.Count} taps went well";
        }
        catch (InvalidOperationException why)
        {
            return why.Message;
        } // errors in the game's log: something that it cannot play, say
    }

    static List<int>? FindTaps(BoardPlan plan, int seats) =>
        Solver.Solve(plan, seats)?.ConvertAll(move => plan.CellIds[move.Cell]);
}

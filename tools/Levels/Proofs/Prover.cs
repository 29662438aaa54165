using Levels.Search;

namespace Levels.Proofs;

/// <summary>Finds solutions and verifies them in the real game.</summary>
static class Prover
{
    // Frame rates, and delays in seconds before each tap, which vary the conveyor's position.
    static readonly (double FrameRate, double Pause)[] Strict = [(60, 0), (30, 0.5), (144, 0), (60, 1.7), (30, 3.1)];
    static readonly (double FrameRate, double Pause)[] Quick = [(20, 0)];

    public static Proof? Find(BoardPlan plan, int seats) =>
        FindTaps(plan, seats) is { } taps && FindTaps(plan, seats - 1) is { } withOneLess
            ? new(taps, withOneLess)
            : null;

    /// <param name="isStrict">Whether to test several frame rates and delays rather than one.</param>
    /// <returns>A description of the failure, or <c>null</c>.</returns>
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
                : $"Not won with {seats} slots at {pace.FrameRate} fps, taps {pace.Pause} s late: {done} of {taps.Count} taps succeeded";
        }
        catch (InvalidOperationException why)
        {
            // The game logged an error, for example about an unsupported mechanic.
            return why.Message;
        }
    }

    static List<int>? FindTaps(BoardPlan plan, int seats) =>
        Solver.Solve(plan, seats)?.ConvertAll(move => plan.CellIds[move.Cell]);
}

using Kernel.Level;
using Levels.Search;

namespace Levels.Proofs;

/// <summary>Finds solutions and verifies them in the real game.</summary>
static class Prover
{
    // Frame rates, and delays in seconds before each tap, which vary the conveyor's position.
    static readonly (double FrameRate, double Pause)[] Strict = [(60, 0), (30, 0.5), (144, 0), (60, 1.7), (30, 3.1)];
    static readonly (double FrameRate, double Pause)[] Quick = [(20, 0)];

    public static Proof? Find(BoardPlan plan, int slotCount) =>
        FindTaps(plan, slotCount) is { } taps && FindTaps(plan, slotCount - 1) is { } withOneLess
            ? new(taps, withOneLess)
            : null;

    /// <param name="isStrict">Whether to test several frame rates and delays rather than one.</param>
    /// <returns>A description of the failure, or <c>null</c>.</returns>
    public static string? FindFault(LevelFile file, Proof proof, bool isStrict) =>
        FindFault(file.Read(), proof, isStrict);

    /// <inheritdoc cref="FindFault(LevelFile, Proof, bool)"/>
    public static string? FindFault(LevelData level, Proof proof, bool isStrict)
    {
        var (text, slotCount) = (level.ToText(), level.AmountSlots);
        foreach (var pace in isStrict ? Strict : Quick)
            if (
                (Play(text, slotCount, proof.Taps, pace) ?? Play(text, slotCount - 1, proof.TapsWithOneLess, pace)) is
                { } fault
            )
                return fault;
        return null;
    }

    static string? Play(string levelText, int slotCount, List<int> taps, (double FrameRate, double Pause) pace)
    {
        var level = LevelData.Parse(levelText);
        level.AmountSlots = slotCount;
        try
        {
            using var game = new Rehearsal(level, pace.FrameRate, pace.Pause);
            var done = taps.TakeWhile(game.Tap).Count();
            return game.IsWon
                ? null
                : $"Not won with {slotCount} slots at {pace.FrameRate} fps, taps {pace.Pause} s late: {done} of {taps.Count} taps succeeded";
        }
        catch (InvalidOperationException ex)
        {
            // The game logged an error, for example about an unsupported mechanic.
            return ex.Message;
        }
    }

    static List<int>? FindTaps(BoardPlan plan, int slotCount) =>
        Solver.Solve(plan, slotCount)?.ConvertAll(move => plan.CellIds[move.Cell]);
}

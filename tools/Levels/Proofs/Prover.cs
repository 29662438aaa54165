using Kernel.Level;
using Levels.Search;

namespace Levels.Proofs;

/// <summary>Finds solutions and verifies them in the real game.</summary>
static class Prover
{
    /// <summary>Plague grows at random, so its levels are proved with several seeds.</summary>
    const int PlagueSeeds = 3;

    // Frame rates, and delays in seconds before each tap, which vary the conveyor's position.
    static readonly (double FrameRate, double Pause)[] Quick = [(20, 0)];
    static readonly (double FrameRate, double Pause)[] Strict =
    [
        (60, 0),
        (30, 0.5),
        (144, 0),
        (60, 1.7),
        (30, 3.1),
        .. Quick,
    ];

    static Proof? Find(BoardPlan plan, int slotCount) =>
        FindTaps(plan, slotCount) is { } taps && FindTaps(plan, slotCount - 1) is { } withOneLess
            ? new(taps, withOneLess)
            : null;

    /// <summary>Finds a solution that the real game confirms, or returns <c>null</c>.</summary>
    /// <param name="isStrict">Whether to confirm it at several paces.</param>
    public static Proof? Find(LevelData level, bool isStrict = true)
    {
        var proof = FindCandidates(BoardPlan.Of(level))
            .FirstOrDefault(proof => FindFault(level, proof, isStrict) == null);
        return proof == null ? null : TryMirrored(level, proof);
    }

    /// <summary>Describes why <see cref="Find(LevelData, bool)"/> returned <c>null</c>.</summary>
    public static string Explain(LevelData level, bool isStrict)
    {
        var plan = BoardPlan.Of(level);
        return FindCandidates(plan).FirstOrDefault() is { } proof ? $"{FindFault(level, proof, isStrict)}"
            : CanWin(plan, plan.SlotCount) ? "it must also be won with one conveyor slot fewer, so add one"
            : "no way to win was found";
    }

    static IEnumerable<Proof> FindCandidates(BoardPlan plan)
    {
        const int Games = 8;
        // The search ignores time, so a bomb may need the way of a player who fears it.
        return Enumerable
            .Range(1, Games)
            .Select(seed => FindByPlaying(plan, seed))
            .Prepend(Find(plan, plan.SlotCount))
            .OfType<Proof>();
    }

    static bool CanWin(BoardPlan plan, int slotCount) =>
        FindTaps(plan, slotCount) != null || Bot.Thoughtful.Play(plan, slotCount, new(1)) != null;

    static Proof? FindByPlaying(BoardPlan plan, int seed) =>
        Bot.Thoughtful.Play(plan, plan.SlotCount, new(seed)) is { } taps
        && Bot.Thoughtful.Play(plan, plan.SlotCount - 1, new(seed)) is { } withOneLess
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
            for (var seed = 1; seed <= (level.PlagueFigures.Count > 0 ? PlagueSeeds : 1); seed++)
                if (
                    (
                        Play(text, slotCount, proof.Taps, pace, seed)
                        ?? Play(text, slotCount - 1, proof.TapsWithOneLess, pace, seed)
                    ) is
                    { } fault
                )
                    return fault;
        return null;
    }

    /// <summary>Replays a proof on the level's mirror image. The game does not mirror forks, so those fail.</summary>
    public static string? FindMirroredFault(LevelData level, Proof proof)
    {
        if (level.HasFork)
            return "A fork cannot be mirrored";
        var mirrored = LevelData.Parse(level.ToText());
        mirrored.Flip(flipX: true, flipY: false);
        return Play(mirrored.ToText(), level.AmountSlots, proof.Taps, Quick[0], seed: 1);
    }

    /// <summary>Returns the proof with a record of whether it holds in the mirror image.</summary>
    public static Proof TryMirrored(LevelData level, Proof proof) =>
        proof with
        {
            HoldsMirrored = FindMirroredFault(level, proof) == null,
        };

    static string? Play(
        string levelText,
        int slotCount,
        List<int> taps,
        (double FrameRate, double Pause) pace,
        int seed
    )
    {
        var level = LevelData.Parse(levelText);
        level.AmountSlots = slotCount;
        try
        {
            using var game = new Rehearsal(level, pace.FrameRate, pace.Pause, seed);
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
        (
            Solver.Solve(plan, slotCount, wholeGroups: true)
            ?? Solver.Solve(plan, slotCount)
            ?? Solver.Solve(plan, slotCount, borrows: true)
        )
            ?.SelectMany(plan.TapsOf)
            .ToList();
}

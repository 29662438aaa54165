using System.Collections.Concurrent;
using Kernel.Level;
using Levels.Proofs;

namespace Levels.Making;

/// <summary>Generates many levels for one recipe and ranks them.</summary>
static class Maker
{
    const int Finalists = 16,
        Games = 200;

    /// <summary>Returns the best level that the real game has won, or <c>null</c>.</summary>
    /// <param name="isStrict">Whether to prove at several paces.</param>
    /// <param name="explain">Called with the reason if the result is <c>null</c>.</param>
    public static (LevelData Level, Proof Proof)? MakeProven(
        Recipe recipe,
        int count,
        int seed,
        bool isStrict,
        Action<string>? explain = null
    )
    {
        var reasons = new ConcurrentQueue<string>();
        var finalists = Make(recipe, count, seed, reasons.Enqueue);
        foreach (var (level, _, _) in finalists)
            if (Prover.Find(level, isStrict) is { } proof)
                return (level, proof);
        if (finalists.Count > 0)
            explain?.Invoke(
                $"the game wins none of the best {finalists.Count}. The first: {Prover.Explain(finalists[0].Level, isStrict)}"
            );
        else if (
            reasons.CountBy(reason => reason).OrderByDescending(reason => reason.Value).FirstOrDefault()
            is var (reason, times)
        )
            explain?.Invoke($"in {times} of {count} attempts {reason}");
        return null;
    }

    /// <returns>The best first.</returns>
    static List<DressedLevel> Make(Recipe recipe, int count, int seed, Action<string> reject)
    {
        var made = Enumerable
            .Range(0, count)
            .AsParallel()
            .AsOrdered()
            .Select(i => DressedLevel.Make(recipe, SeedOf(seed, recipe.Number, i), reject))
            .OfType<DressedLevel>()
            .ToList();
        return
        [
            .. made.OrderBy(level => level.Cost)
                .Take(Finalists)
                .AsParallel()
                .AsOrdered()
                .Select(level => level.Judge(recipe, Games))
                .Select(level => recipe.Ingredients.Count > 0 ? level.JudgeDressed(recipe, Games) : level)
                // In parallel, levels of equal cost would change places from run to run.
                .AsSequential()
                .OrderBy(level => level.Cost),
        ];
    }

    /// <summary>Returns a seed that is the same in every run.</summary>
    static int SeedOf(int seed, int number, int index) => (seed * 1000 + number) * 10_000 + index;
}

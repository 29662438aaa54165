using System.Collections.Concurrent;
using Levels.Proofs;

namespace Levels.Making;

/// <summary>Generates many levels for one recipe and ranks them.</summary>
static class Maker
{
    const int Finalists = 16,
        Games = 200,
        GlanceGames = 8,
        RealGames = 32,
        ConfirmingGames = 96,
        CloseEnough = 10,
        Promising = 18,
        Hopeless = 28;

    /// <summary>Returns the best level that the real game has won, or <c>null</c>.</summary>
    /// <param name="isStrict">Whether to prove at several paces, and to rate dressed levels in the real game.</param>
    /// <param name="explain">Called with the reason if the result is <c>null</c>.</param>
    public static (Candidate Candidate, Proof Proof)? MakeProven(
        Recipe recipe,
        int count,
        int seed,
        bool isStrict,
        Action<string>? explain = null
    )
    {
        var reasons = new ConcurrentQueue<string>();
        var finalists = Make(recipe, count, seed, reasons.Enqueue);
        foreach (var candidate in isStrict && recipe.IsDressed ? RankInGame(recipe, finalists) : finalists)
        {
            var proof = recipe.IsDressed
                ? new(candidate.Taps, candidate.Taps)
                : Prover.Find(candidate.Plan, candidate.Level.AmountSlots);
            if (proof != null && Prover.FindFault(candidate.Level, proof, isStrict) == null)
                return (candidate, Prover.TryMirrored(candidate.Level, proof));
        }
        if (finalists.Count > 0)
            explain?.Invoke($"the game wins none of the best {finalists.Count} with its solution");
        else if (
            reasons.CountBy(reason => reason).OrderByDescending(reason => reason.Value).FirstOrDefault()
            is var (reason, times)
        )
            explain?.Invoke($"in {times} of {count} attempts {reason}");
        return null;
    }

    /// <summary>
    /// Lets bots play the dressed levels in the real game. That is slow, so a level that is close enough to the targets
    /// is returned at once; the others follow at the end, the best first.
    /// </summary>
    static IEnumerable<Candidate> RankInGame(Recipe recipe, List<Candidate> finalists)
    {
        var others = new List<Candidate>();
        foreach (var finalist in finalists)
        {
            if (Prover.FindFault(finalist.Level, new(finalist.Taps, finalist.Taps), isStrict: false) != null)
                continue;
            var candidate = finalist.JudgeInGame(recipe, GlanceGames);
            if (candidate.Cost < Hopeless)
                candidate = finalist.JudgeInGame(recipe, RealGames);
            // The careful player's range is narrower than the noise of so few games.
            if (recipe.IsDemanding && candidate.Cost <= Promising)
                candidate = finalist.JudgeInGame(recipe, ConfirmingGames);
            if (candidate.Cost <= CloseEnough && (!recipe.IsDemanding || candidate.IsDemanding))
                yield return candidate;
            else
                others.Add(candidate);
        }
        foreach (var candidate in others.OrderBy(candidate => candidate.Cost))
            yield return candidate;
    }

    /// <returns>The best first.</returns>
    static List<Candidate> Make(Recipe recipe, int count, int seed, Action<string> reject)
    {
        var made = Enumerable
            .Range(0, count)
            .AsParallel()
            .Select(i => Candidate.Make(recipe, SeedOf(seed, recipe.Number, i), reject))
            .OfType<Candidate>()
            .ToList();
        return
        [
            .. made.OrderBy(candidate => candidate.Cost)
                .Take(Finalists)
                .AsParallel()
                .Select(candidate => candidate.Judge(recipe, Games))
                .OrderBy(candidate => candidate.Cost),
        ];
    }

    /// <summary>Returns a seed that is the same in every run.</summary>
    static int SeedOf(int seed, int number, int index) => (seed * 1000 + number) * 10_000 + index;
}

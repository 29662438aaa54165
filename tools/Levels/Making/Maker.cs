using Levels.Proofs;

namespace Levels.Making;

/// <summary>Generates many levels for one recipe and ranks them.</summary>
static class Maker
{
    const int Finalists = 16,
        Games = 300;

    /// <summary>Returns the best level that the real game has won, or <c>null</c>.</summary>
    public static (Candidate Candidate, Proof Proof)? MakeProven(Recipe recipe, int count, int seed, bool isStrict)
    {
        foreach (var candidate in Make(recipe, count, seed))
        {
            var proof = recipe.IsDressed
                ? new(candidate.Taps, candidate.Taps)
                : Prover.Find(candidate.Plan, candidate.Level.AmountSlots);
            if (proof != null && Prover.FindFault(candidate.Level, proof, isStrict) == null)
                return (candidate, proof);
        }
        return null;
    }

    /// <returns>The best first.</returns>
    public static List<Candidate> Make(Recipe recipe, int count, int seed)
    {
        var made = Enumerable
            .Range(0, count)
            .AsParallel()
            .Select(i => Candidate.Make(recipe, SeedOf(seed, recipe.Number, i)))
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

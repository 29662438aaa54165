using Levels.Making;
using Levels.Proofs;
using Levels.Search;

namespace Levels;

/// <summary>The commands for many levels. Without names they mean all levels of the game.</summary>
static class Workshop
{
    const int Games = 400, Candidates = 1000;

    public static int Make(string[] places)
    {
        var wanted = places.SelectMany(ReadRange).ToHashSet();
        return Count(Recipe.Curve.Where(recipe => wanted.Count == 0 || wanted.Contains(recipe.Number)), static recipe =>
        {
            var file = LevelFile.Of(recipe.Number);
            var version = File.Exists(file.Path) ? file.Read().Version + 1 : 1;
            foreach (var candidate in Maker.Make(recipe, Candidates, version))
            {
                candidate.Level.Version = version;
                file.Write(candidate.Level);
                if (Prove(file) != null) continue;
                Console.WriteLine($"{file.Name}  {recipe.Layout.Name,-8} {recipe.Wins,3} % wanted  {Describe(candidate.Level.AmountSlots, candidate.Rating)}");
                return true;
            }
            Console.WriteLine($"{file.Name}  {recipe.Layout.Name}: no level found");
            return false;
        });
    }

    public static int Prove(string[] files) => Count(Files(files), static file =>
    {
        var fault = File.Exists(file.ProofPath) ? Prover.FindFault(file, Proof.Read(file.ProofPath), isStrict: true) : "There was no proof";
        if (fault == null) return true;
        Console.WriteLine($"{file.Name}  {fault}; {Prove(file) ?? "there is a new proof"}");
        return File.Exists(file.ProofPath);
    });

    public static int Rate(string[] files) => Count(Files(files), static file =>
    {
        var plan = new BoardPlan(LevelFile.Build(file.Read()));
        Console.WriteLine($"{file.Name}  {Describe(plan.Seats, Rating.Of(plan, plan.Seats, Games))}");
        return true;
    });

    public static int DrawSheet(string[] files)
    {
        Sheet.Draw([.. Files(files)], "levels.png");
        return 0;
    }

    /// <returns>Why there is none, or nothing.</returns>
    static string? Prove(LevelFile file)
    {
        File.Delete(file.ProofPath);
        var plan = new BoardPlan(LevelFile.Build(file.Read()));
        if (Prover.Find(plan, plan.Seats) is not { } proof) return "no way to win was found";
        if (Prover.FindFault(file, proof, isStrict: true) is { } fault) return fault;
        proof.Write(file.ProofPath);
        return null;
    }

    static string Describe(int seats, Rating rating) => $"{seats,2} places  {rating}";

    static IEnumerable<LevelFile> Files(string[] files) =>
        files.Length == 0 ? LevelFile.All : files.Select(static file => new LevelFile(file));

    static IEnumerable<int> ReadRange(string text)
    {
        var ends = Array.ConvertAll(text.Split('-'), int.Parse);
        return Enumerable.Range(ends[0], ends[^1] - ends[0] + 1);
    }

    /// <returns>1 when one of them failed.</returns>
    static int Count<T>(IEnumerable<T> items, Predicate<T> work) => items.Count(item => !work(item)) == 0 ? 0 : 1;
}

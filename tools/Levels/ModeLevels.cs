using Levels.Layouts;
using Levels.Making;
using Levels.Making.Ingredients;
using Levels.Proofs;

namespace Levels;

/// <summary>Generates the levels of the daily race and the steps limit, and prints their configuration entries.</summary>
static class ModeLevels
{
    const int Attempts = 80;

    /// <summary>Recipes of this number are neither early nor hard.</summary>
    const int OrdinaryNumber = 11;

    /// <summary>Keeps the seeds apart from those of the curve.</summary>
    const int FirstSeed = 100;

    /// <summary>The seconds that a good first try spends on choosing each tap.</summary>
    const double ThinkingSeconds = 1;

    const int SpareSteps = 1;

    static readonly string[] Day = ["Small", "Medium", "Large"];

    /// <summary>Generates the missing levels. Delete a file to replace it.</summary>
    public static int Run()
    {
        var lines = File.ReadLines(Path.Combine(AppContext.BaseDirectory, "Making/Modes.txt"))
            .Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(words => words is [var name, _, _, ..] && name.Contains('/'));
        var failures = 0;
        foreach (var (index, words) in lines.Index())
        {
            var file = LevelFile.Of(words[0]);
            var isMade = File.Exists(file.Path) || Make(file, words, FirstSeed + index);
            Console.WriteLine(isMade ? EntryOf(words[0], file) : $"{words[0]}  no level found");
            failures += isMade ? 0 : 1;
        }
        return Math.Min(failures, 1);
    }

    static bool Make(LevelFile file, string[] words, int seed)
    {
        var recipe = new Recipe(
            OrdinaryNumber,
            Layout.All[words[1]],
            int.Parse(words[2]),
            [.. words.Skip(3).Select(Ingredient.Find)]
        );
        if (Maker.MakeProven(recipe, Attempts, seed, isStrict: true) is not var (level, proof))
            return false;
        file.Write(level, proof);
        return true;
    }

    static string EntryOf(string name, LevelFile file)
    {
        var proof = Proof.Read(file.ProofPath);
        // The conveyor may lack a slot, which can take more taps.
        var steps = Math.Max(proof.Taps.Count + SpareSteps, proof.TapsWithOneLess.Count);
        var goal = name.StartsWith("daily")
            ? $"\"Time\": {Time(file, proof.Taps)}"
            : $"\"Steps\": {steps}, \"Size\": \"{Day[(int.Parse(file.Name) - 1) % Day.Length]}\"";
        return $$"""{"Level": "levels/{{name}}", "LayoutId": "{{name.Replace('/', '_')}}", "Version": {{file.Read().Version}}, {{goal}}},""";
    }

    static int Time(LevelFile file, List<int> taps)
    {
        using var game = new Rehearsal(file.Read(), frameRate: 30, ThinkingSeconds);
        taps.ForEach(tap => game.Tap(tap));
        return (int)Math.Ceiling(game.Seconds);
    }
}

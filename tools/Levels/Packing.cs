using Kernel.Configs;
using Levels.Making;
using Levels.Proofs;

namespace Levels;

/// <summary>
/// Writes the game's level list in the order of the curve, and warns about repetitive or tiring stretches.
/// </summary>
static class Packing
{
    const int Relief = 30,
        LayoutGap = 10;

    public static int Run()
    {
        foreach (var warning in FindWarnings())
            Console.WriteLine(warning);
        File.WriteAllText(Content.Find().PathOfConfig<GroupLevelsConfig>(), Write());
        return 0;
    }

    public static IEnumerable<string> FindWarnings()
    {
        foreach (var (index, recipe) in Recipe.Curve.Index().Skip(1))
        {
            var recent = Recipe.Curve.Take(index).TakeLast(LayoutGap - 1).ToList();
            if (recipe.Composition == null && recent.Find(other => other.Layout == recipe.Layout) is { } twin)
                yield return $"{recipe}  looks like level {twin.Number}";
            if (recent[^1].IsHard && recipe.Wins < recent[^1].Wins + Relief)
                yield return $"{recipe}  gives no rest after a hard level";
        }
    }

    public static string Write()
    {
        var visits = HomeVisits.Find().ToHashSet();
        var entries = Recipe.Curve.Select(recipe =>
        {
            var file = LevelFile.Of(recipe.Number);
            var difficulty = recipe.IsHard ? $", \"Difficulty\": {(int)Difficulty.Hard}" : "";
            var home = visits.Contains(recipe.Number) ? ", \"ForceMeta\": true" : "";
            var loop = Proof.Read(file.ProofPath).HoldsMirrored ? "" : ", \"CanLooped\": false";
            return $$"""    {"Level": "levels/{{file.Name}}", "LayoutId": "{{file.Name}}", "Version": {{file.Read().Version}}{{difficulty}}{{home}}{{loop}}}""";
        });
        return $$"""
            {
              "GroupId": "main",
              "Levels": [
            {{string.Join(",\n", entries)}}
              ]
            }

            """;
    }
}

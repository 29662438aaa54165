using Kernel.Configs;
using Levels.Making;

namespace Levels;

/// <summary>
/// Writes the game's level list in the order of the curve, and warns about repetitive or tiring stretches.
/// </summary>
static class Packing
{
    /// <summary>Its win screen leads to the home screen, which a new player has not seen yet.</summary>
    const int LastLevelBeforeHome = 2;

    const int Relief = 30;

    public static int Run()
    {
        foreach (var (before, next) in Recipe.Curve.Zip(Recipe.Curve.Skip(1)))
        {
            if (next.Layout == before.Layout)
                Console.WriteLine($"{next}  looks like the level before it");
            if (before.IsHard && next.Wins < before.Wins + Relief)
                Console.WriteLine($"{next}  gives no rest after a hard level");
        }

        File.WriteAllText(Content.Find().PathOfConfig<GroupLevelsConfig>(), Write());
        return 0;
    }

    public static string Write()
    {
        var entries = Recipe.Curve.Select(recipe =>
        {
            var file = LevelFile.Of(recipe.Number);
            var difficulty = recipe.IsHard ? $", \"Difficulty\": {(int)Difficulty.Hard}" : "";
            var home = recipe.Number == LastLevelBeforeHome ? ", \"ForceMeta\": true" : "";
            return $$"""    {"Level": "levels/{{file.Name}}", "LayoutId": "{{file.Name}}", "Version": {{file.Read().Version}}{{difficulty}}{{home}}}""";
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

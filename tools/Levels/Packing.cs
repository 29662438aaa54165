using Levels.Making;

namespace Levels;

/// <summary>Writes the list of levels that the game plays, in the order of the curve.</summary>
static class Packing
{
    public static int Run()
    {
        var entries = Recipe.Curve.Select(static recipe =>
        {
            var file = LevelFile.Of(recipe.Number);
            var difficulty = recipe.IsHard ? $", \"Difficulty\": {(int)Difficulty.Hard}" : "";
            return $$"""    {"Level": "levels/{{file.Name}}", "LayoutId": "{{file.Name}}", "Version": {{file.Read().Version}}{{difficulty}}}""";
        });
        File.WriteAllText(Content.Find().PathOf("configs/levels.json"), $$"""
            {
              "GroupId": "main",
              "Levels": [
            {{string.Join(",\n", entries)}}
              ]
            }

            """);
        return 0;
    }
}

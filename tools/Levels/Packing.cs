using Kernel.Configs;
using Levels.Making;

namespace Levels;

/// <summary>Writes the list of levels that the game plays, in the order of the curve.</summary>
static class Packing
{
    public static int Run()
    {
        var lines = Recipe.Curve.Select(static recipe =>
        {
            var file = LevelFile.Of(recipe.Number);
            return Json.Serialize(new LevelInfo
            {
                Level = $"levels/{file.Name}",
                LayoutId = file.Name,
                Version = file.Read().Version,
                Difficulty = recipe.IsHard ? Difficulty.Hard : Difficulty.Normal,
            });
        });
        File.WriteAllText(
            Content.Find().PathOf("configs/levels.json"),
            $"{{\n  \"GroupId\": \"main\",\n  \"Levels\": [\n    {string.Join(",\n    ", lines)}\n  ]\n}}\n");
        return 0;
    }
}

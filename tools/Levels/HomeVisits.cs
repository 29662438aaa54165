using Game.Meta.Building;
using Levels.Making;

namespace Levels;

/// <summary>
/// Finds the levels whose win screens lead home. Each win brings blocks for the building, and those that a full stage
/// has no room for are dropped, so the player must come home after every level that fills one.
/// </summary>
static class HomeVisits
{
    /// <summary>The first visit, which begins the building.</summary>
    const int First = 2;

    /// <summary>The visit for the tutorial of the dark theme.</summary>
    const int DarkTheme = 14;

    public static IEnumerable<int> Find()
    {
        var balance = Content.Find().LoadConfig<MetaBuildingBalanceConfig>();
        var (stage, blocks) = (0, balance.ProgressForFirstLevel);
        foreach (var recipe in Recipe.Curve)
        {
            var isFull = false;
            if (recipe.Number > First)
            {
                var current = StageAt(balance, stage);
                blocks += recipe.IsHard ? current.BlockForHardLevel : current.BlockForNormalLevel;
                isFull = blocks >= CountBlocks(current);
            }
            if (isFull)
                (stage, blocks) = (stage + 1, 0);
            if (isFull || recipe.Number is First or DarkTheme)
                yield return recipe.Number;
        }
    }

    static MetaBuildingBalanceStageConfig StageAt(MetaBuildingBalanceConfig balance, int index) =>
        index < balance.MainStagesCount
            ? balance.Main.GetStage(index)
            : balance.Loop.GetStage((index - balance.MainStagesCount) % balance.LoopStagesCount);

    static int CountBlocks(MetaBuildingBalanceStageConfig stage) =>
        GridData.Parse(File.ReadAllText(Content.Find().PathOf($"stages/{stage.GridDataJson}.json"))).Elements.Count;
}

using Game.Meta.Building;
using Levels.Making;

namespace Levels;

/// <summary>A level of the curve, the stage of the building that its blocks go to, and whether they fill it.</summary>
readonly record struct BuildingStep(Recipe Level, MetaBuildingBalanceStageConfig Stage, bool IsFull);

/// <summary>Follows the building of a player who comes home whenever a stage is full.</summary>
static class Building
{
    /// <summary>The level that leads to the first visit, which begins the building.</summary>
    public const int Start = 2;

    public static IEnumerable<BuildingStep> Follow()
    {
        var balance = Content.Find().LoadConfig<MetaBuildingBalanceConfig>();
        var (index, blocks) = (0, balance.ProgressForFirstLevel);
        foreach (var recipe in Recipe.Curve)
        {
            var stage = StageAt(balance, index);
            if (recipe.Number > Start)
                blocks += recipe.IsHard ? stage.BlockForHardLevel : stage.BlockForNormalLevel;
            var isFull = blocks >= CountBlocks(stage);
            yield return new(recipe, stage, isFull);
            if (isFull)
                (index, blocks) = (index + 1, 0);
        }
    }

    static MetaBuildingBalanceStageConfig StageAt(MetaBuildingBalanceConfig balance, int index) =>
        index < balance.MainStagesCount
            ? balance.Main.GetStage(index)
            : balance.Loop.GetStage((index - balance.MainStagesCount) % balance.LoopStagesCount);

    static int CountBlocks(MetaBuildingBalanceStageConfig stage) =>
        GridData.Parse(File.ReadAllText(Content.Find().PathOf($"stages/{stage.GridDataJson}.json"))).Elements.Count;
}

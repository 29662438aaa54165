using System.Numerics;
using Kernel.Level;
using Kernel.Mechanics.Towers;

namespace Levels.Making.Ingredients;

/// <summary>
/// Moves the blocks of some taps out of their containers into a tower, one row per tap and the earliest on top.
/// </summary>
sealed class Tower : Ingredient
{
    const int MaxRowLength = 4;

    public override DressingStage Stage => DressingStage.Blocks;

    public override bool Dress(Dressing dressing)
    {
        var steps = dressing
            .Shuffled(dressing.MovableSteps(MaxRowLength))
            .OrderByDescending(step => step.Taken.Count)
            .ToList();
        var layers = steps.Count >= 9 ? 3 : 2;
        var rowCount = layers * (layers + 1) / 2;
        if (steps.Count < rowCount)
            return false;
        var rows = new Queue<SolutionStep>(steps.Take(rowCount).OrderByDescending(step => step.Index));

        var size = new Vector2(rows.Max(step => step.Taken.Count), layers) * LevelModel.BLOCK_OFFSET;
        var tower = dressing.Add(
            new TowerData { Position = dressing.Level.FindRoom(size + new Vector2(LevelModel.BLOCK_OFFSET)) }
        );
        var placed = new List<(TowerSlotData Slot, Vector2 At)>();
        for (var layer = 0; layer < layers; layer++)
        {
            var layerRows = Enumerable.Range(0, layers - layer).Select(_ => rows.Dequeue()).ToList();
            // Adjacent rows of one kind would be taken with a single tap.
            if (
                layerRows
                    .Zip(layerRows.Skip(1))
                    .Any(pair => dressing.KindOf(pair.First) == dressing.KindOf(pair.Second))
            )
                return false;
            AddLayer(dressing, tower, layerRows, placed);
        }
        return true;
    }

    /// <param name="placed">The cells so far, with their positions in cells from the tower's center.</param>
    static void AddLayer(
        Dressing dressing,
        TowerData tower,
        List<SolutionStep> rows,
        List<(TowerSlotData Slot, Vector2 At)> placed
    )
    {
        var layer = tower.LayersOffsets.Count;
        var offset = -new Vector2(rows.Max(step => step.Taken.Count) - 1, rows.Count - 1) / 2;
        tower.LayersOffsets.Add(new() { LayerIndex = layer, Offset = offset * LevelModel.BLOCK_OFFSET });
        foreach (var (y, step) in rows.Index())
        {
            var cells = new List<TowerSlotData>();
            for (var x = 0; x < step.Taken.Count; x++)
            {
                var cell = dressing.Add(
                    new TowerSlotData
                    {
                        OwnerId = tower.ID,
                        Layer = layer,
                        Coord = new(x, y),
                    }
                );
                var at = offset + new Vector2(x, y);
                cell.CoveredIds.AddRange(
                    placed
                        .Where(lower => Vector2.Abs(lower.At - at) is { X: < 1, Y: < 1 })
                        .Select(lower => lower.Slot.ID)
                );
                placed.Add((cell, at));
                cells.Add(cell);
            }
            dressing.Move(step, cells);
        }
    }
}

using System.Numerics;
using Kernel.Level;
using Kernel.Mechanics.Towers;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>
/// Moves the blocks of some taps out of their containers into a tower, one row per tap and the earliest on top.
/// </summary>
/// <remarks>In a sketch, "tower rrr/gg" has two rows, that at the bottom first.</remarks>
sealed class Tower() : Ingredient("tower", Effect.None)
{
    const int MaxRowLength = 4,
        RowsIfComposed = 3;

    public override DressingStage Stage => DressingStage.Blocks;

    public override Predicate<LevelData>? Removal => null;

    public override bool Dress(Dressing dressing)
    {
        var steps = dressing
            .Shuffled(dressing.MovableSteps(MaxRowLength))
            .OrderByDescending(step => step.Taken.Count)
            .ToList();
        var rowCount = steps.Count >= 9 ? 6 : 3;
        if (steps.Count < rowCount)
            return false;
        var rows = steps.Take(rowCount).OrderByDescending(step => step.Index).ToList();
        // Adjacent rows of one kind would be taken with a single tap.
        if (SplitIntoLayers(rows).Any(layer => layer.Zip(layer.Skip(1)).Any(HaveOneKind)))
            return false;
        foreach (var (step, cells) in rows.Zip(Add(dressing.Level, rows.ConvertAll(step => step.Taken.Count))))
            dressing.Move(step, cells);
        return true;

        bool HaveOneKind((SolutionStep, SolutionStep) pair) =>
            dressing.KindOf(pair.Item1) == dressing.KindOf(pair.Item2);
    }

    public override bool Dress(SketchDressing dressing) =>
        dressing.TakeGroups(RowsIfComposed) is { Count: RowsIfComposed } rows
        && dressing.AddExtra(Name, string.Join('/', rows));

    public override void Write(SketchWriter writer, string value)
    {
        var rows = value.Split('/');
        foreach (var (row, cells) in rows.Zip(Add(writer.Level, [.. rows.Select(row => row.Length)])))
            writer.Fill(cells, row);
    }

    /// <summary>Adds a tower, and returns the cells of each row.</summary>
    static List<List<TowerSlotData>> Add(LevelData level, List<int> rowLengths)
    {
        var layers = SplitIntoLayers(rowLengths);
        var size = new Vector2(rowLengths.Max() + 1, layers.Count + 1) * LevelModel.BLOCK_OFFSET;
        var tower = level.Add(new TowerData { Position = level.FindRoom(size) });
        var rows = new List<List<TowerSlotData>>();
        foreach (var (index, lengths) in layers.Index())
        {
            var offset = -new Vector2(lengths.Max() - 1, lengths.Count - 1) / 2;
            tower.LayersOffsets.Add(new() { LayerIndex = index, Offset = offset * LevelModel.BLOCK_OFFSET });
            foreach (var (y, length) in lengths.Index())
                rows.Add([.. Enumerable.Range(0, length).Select(x => AddCell(new(x, y), index))]);
        }
        return rows;

        TowerSlotData AddCell(Vector2Int coord, int layer) =>
            level.Add(
                new TowerSlotData
                {
                    OwnerId = tower.ID,
                    Layer = layer,
                    Coord = coord,
                }
            );
    }

    /// <summary>Splits rows into layers. Each has one row fewer than the layer below.</summary>
    static List<List<T>> SplitIntoLayers<T>(List<T> rows)
    {
        var count = 1;
        while (count * (count + 1) / 2 < rows.Count)
            count++;
        var layers = new List<List<T>>();
        for (var first = 0; first < rows.Count; first += count--)
            layers.Add([.. rows.Skip(first).Take(count)]);
        return layers;
    }
}

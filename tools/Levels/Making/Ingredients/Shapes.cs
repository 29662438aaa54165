using Kernel.Blocks;

namespace Levels.Making.Ingredients;

/// <summary>Gives pairs of containers the same color but different shapes.</summary>
sealed class Shapes : Ingredient
{
    static readonly BlockShape[][] Pairs =
    [
        [BlockShape.Box, BlockShape.Cylinder],
        [BlockShape.Cylinder, BlockShape.Triangular],
        [BlockShape.Box, BlockShape.Triangular],
    ];

    public override void Prepare(Draft draft)
    {
        var kinds = draft.Containers.SelectMany(container => container.Targets).Distinct().OfType<BlockKey>().ToList();
        var pair = Pairs.Random(draft.Rng)!;
        var changed = kinds
            .Index()
            .ToDictionary(kind => kind.Item, kind => new BlockKey(kinds[kind.Index / 2].Color, pair[kind.Index % 2]));
        foreach (var container in draft.Containers)
            for (var cell = 0; cell < container.Targets.Length; cell++)
                if (container.Targets[cell] is { } kind)
                    container.Targets[cell] = changed[kind];
    }
}

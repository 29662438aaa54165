using Kernel.Blocks;

namespace Levels.Making.Ingredients;

/// <summary>Gives pairs of containers the same colour but different shapes.</summary>
sealed class Shapes : Ingredient
{
    static readonly BlockShape[][] Pairs =
    [
        [BlockShape.Box, BlockShape.Cylinder],
        [BlockShape.Cylinder, BlockShape.Triangular],
        [BlockShape.Box, BlockShape.Triangular],
    ];

    public override void Season(Draft draft)
    {
        var kinds = draft.Trays.SelectMany(tray => tray.Wants).Distinct().OfType<BlockKey>().ToList();
        var pair = Pairs.Random(draft.Chance)!;
        var changed = kinds
            .Index()
            .ToDictionary(kind => kind.Item, kind => new BlockKey(kinds[kind.Index / 2].Color, pair[kind.Index % 2]));
        foreach (var tray in draft.Trays)
            for (var cell = 0; cell < tray.Wants.Length; cell++)
                if (tray.Wants[cell] is { } kind)
                    tray.Wants[cell] = changed[kind];
    }
}

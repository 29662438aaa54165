using Kernel.Blocks;
using Kernel.Level;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Gives pairs of containers the same color but different shapes.</summary>
sealed class Shapes() : Ingredient("shapes", Effect.None)
{
    public static IReadOnlyList<BlockShape[]> Pairs { get; } =
    [
        [BlockShape.Box, BlockShape.Cylinder],
        [BlockShape.Cylinder, BlockShape.Triangular],
        [BlockShape.Box, BlockShape.Triangular],
    ];

    public override Predicate<LevelData>? Removal => null;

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

    public override bool Dress(Dressing dressing) => true;

    /// <summary>The composer gives the letters their shapes together with their colors.</summary>
    public override bool Dress(SketchDressing dressing) => true;
}

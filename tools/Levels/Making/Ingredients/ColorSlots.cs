using Kernel.Blocks;
using Kernel.Level;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Reserves conveyor slots for one color each.</summary>
sealed class ColorSlots() : Ingredient("seats", Effect.None)
{
    public override Predicate<LevelData> Removal => level => Clear(level.ConveyorColorSlots);

    public override void Finish(Draft draft)
    {
        var colors = draft
            .Containers.SelectMany(container => container.Targets)
            .OfType<BlockKey>()
            .Select(kind => kind.Color)
            .Distinct()
            .ToArray();
        draft.Rng.Shuffle(colors);
        Reserve(draft.Level, colors.Take(2));
    }

    public override bool Dress(Dressing dressing) => true;

    public override bool Dress(SketchDressing dressing) =>
        dressing.Plain is [var container, ..] && dressing.AddExtra(Name, container.Wants[..1]);

    public override void Write(SketchWriter writer, string value) => Reserve(writer.Level, writer.ColorsOf(value));

    static void Reserve(LevelData level, IEnumerable<int> colors)
    {
        foreach (var (i, color) in colors.Index())
            level.ConveyorColorSlots.Add(
                new()
                {
                    ID = level.GetNextInstanceId(),
                    OwnerID = 4 * i,
                    Color = color,
                    Shape = BlockShape.Count,
                }
            );
    }
}

using Kernel.Blocks;

namespace Levels.Making.Ingredients;

/// <summary>Reserves two conveyor slots for one color each.</summary>
sealed class ColorSlots : Ingredient
{
    public override void Finish(Draft draft)
    {
        var colors = draft
            .Containers.SelectMany(container => container.Targets)
            .OfType<BlockKey>()
            .Select(kind => kind.Color)
            .Distinct()
            .ToArray();
        draft.Rng.Shuffle(colors);
        for (var i = 0; i < 2; i++)
            draft.Level.ConveyorColorSlots.Add(
                new()
                {
                    ID = draft.Level.GetNextInstanceId(),
                    OwnerID = 4 * i,
                    Color = colors[i],
                    Shape = BlockShape.Count,
                }
            );
    }
}

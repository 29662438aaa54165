using Kernel.Blocks;

namespace Levels.Making.Ingredients;

/// <summary>Reserves two conveyor slots for one colour each.</summary>
sealed class Seats : Ingredient
{
    public override void Finish(Draft draft)
    {
        var colours = draft
            .Trays.SelectMany(tray => tray.Wants)
            .OfType<BlockKey>()
            .Select(kind => kind.Color)
            .Distinct()
            .ToArray();
        draft.Chance.Shuffle(colours);
        for (var i = 0; i < 2; i++)
            draft.Level.ConveyorColorSlots.Add(
                new()
                {
                    ID = draft.Level.GetNextInstanceId(),
                    OwnerID = 4 * i,
                    Color = colours[i],
                    Shape = BlockShape.Count,
                }
            );
    }
}

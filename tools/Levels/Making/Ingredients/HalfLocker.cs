using Kernel.Containers;
using Kernel.Mechanics.HalfLockers;

namespace Levels.Making.Ingredients;

/// <summary>Tapes the rows or columns of a container that the solution leaves alone until the rest is filled.</summary>
sealed class HalfLocker : Ingredient
{
    public override bool Dress(Dressing dressing)
    {
        foreach (var container in dressing.Undressed())
        {
            if (
                Bands(container)
                    .OrderByDescending(band => band.Count)
                    .FirstOrDefault(band => CanTape(dressing, container, band))
                is not { } taped
            )
                continue;
            dressing.Attach(
                container.Record,
                new HalfLockerContainerData { LeftSlotID = taped[0].ID, RightSlotID = taped[^1].ID }
            );
            container.IsDressed = true;
            return true;
        }
        return false;
    }

    /// <summary>Returns the slots on either side of every straight cut through a container.</summary>
    static IEnumerable<List<ContainerSlotData>> Bands(TimedContainer container)
    {
        var (width, slots) = (container.Record.Size.X, container.Slots);
        var rowCuts = Enumerable.Range(1, container.Record.Size.Y - 1).Select(row => slots.Take(row * width));
        var columnCuts = Enumerable.Range(1, width - 1).Select(column => slots.Where((_, i) => i % width < column));
        return rowCuts.Concat(columnCuts).SelectMany(band => new[] { band.ToList(), [.. slots.Except(band)] });
    }

    static bool CanTape(Dressing dressing, TimedContainer container, List<ContainerSlotData> band)
    {
        var open = container.Slots.Except(band).ToList();
        return band.Min(dressing.FirstTaken) is { } needed
            && band.TrueForAll(slot => dressing.BlockIn(slot) != null)
            && open.Min(dressing.FirstTaken) < needed
            && dressing.Steps.Take(needed).Any(step => step.Installed.IsSupersetOf(open));
    }
}

using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.HalfLockers;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Tapes the rows or columns of a container that the solution leaves alone until the rest is filled.</summary>
sealed class HalfLocker() : Ingredient("halflocker", Effect.None)
{
    public override Predicate<LevelData> Removal => level => Clear(level.HalfLockerContainers);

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
            taped.ForEach(slot => Write(dressing.Level, slot, ""));
            container.IsDressed = true;
            return true;
        }
        return false;
    }

    /// <summary>Tapes a row or a column at the edge of a container.</summary>
    public override bool Dress(SketchDressing dressing)
    {
        foreach (var container in dressing.Plain.Where(container => container.Size is { X: > 1, Y: > 1 }))
        {
            var (width, height) = (container.Size.X, container.Size.Y);
            int[][] bands =
            [
                [.. Enumerable.Range(0, width)],
                [.. Enumerable.Range(width * (height - 1), width)],
                [.. Enumerable.Range(0, height).Select(y => y * width)],
                [.. Enumerable.Range(0, height).Select(y => y * width + width - 1)],
            ];
            var full = bands.Where(band => band.All(container.IsMisplaced)).ToList();
            if (full.Count > 0)
                return container.Add(new(Name, full[dressing.Random.Next(full.Count)], ""));
        }
        return false;
    }

    /// <summary>The tape reaches from the first cell to the last.</summary>
    public override void Write(LevelData level, ContainerSlotData slot, string value)
    {
        var tape = level.HalfLockerContainers.Find(tape => tape.OwnerID == slot.OwnerID)
            ?? level.Attach(level.ContainerOf(slot), new HalfLockerContainerData { LeftSlotID = slot.ID });
        tape.RightSlotID = slot.ID;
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
            && band.TrueForAll(slot => dressing.Level.BlockIn(slot) != null)
            && open.Min(dressing.FirstTaken) < needed
            && dressing.Steps.Take(needed).Any(step => step.Installed.IsSupersetOf(open));
    }
}

using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.Painters;
using Kernel.Mechanics.SlidingDoors;

namespace Levels;

/// <summary>Prints a level as the game loads it. Exits with 1 if it has problems.</summary>
static class Show
{
    public static int Run(string file, TextWriter output)
    {
        var faults = new List<string>();
        void Keep(LogLevel kind, string text, Exception? ex) => faults.Add(text);
        Log.Written += Keep;
        try
        {
            var level = LevelFile.Build(new LevelFile(file).Read());
            Print(level, output);
            faults.AddRange(FindFaults(level));
        }
        catch (Exception ex) when (ex is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            faults.Add(ex.Message);
        }
        finally
        {
            Log.Written -= Keep;
        }

        output.WriteLine(faults.Count == 0 ? "No problems found." : "Problems:");
        foreach (var fault in faults)
            output.WriteLine("  " + fault);
        return faults.Count == 0 ? 0 : 1;
    }

    static void Print(LevelModel level, TextWriter output)
    {
        var data = level.LevelData;
        output.WriteLine(
            $"Version {data.Version}, {level.GameMode} mode, speed {data.ConveyorSpeed}, {level.Conveyor.Slots.Count} slots"
        );

        output.WriteLine("Objects");
        object[] models = [.. level.AllObjects, .. level.AllLogicModels, .. level.AllFeatures];
        foreach (var kind in models.CountBy(model => model.GetType()))
            output.WriteLine($"  {kind.Value, 4} {kind.Key.Name}");

        output.WriteLine($"Loop of {level.Conveyor.Loop.Count}");
        output.WriteLine(
            "  " + string.Join(' ', level.Conveyor.GetLap(level.ConveyorFlipped).Select(segment => segment.ID))
        );

        var (min, max) = (level.Bounds.Min, level.Bounds.Max);
        output.WriteLine($"Bounds\n  x {min.X:0.##} to {max.X:0.##}, y {min.Y:0.##} to {max.Y:0.##}");

        output.WriteLine("Containers, as the conveyor reaches them");
        foreach (var container in level.AllContainers.OrderBy(container => container.ConveyorPriority))
            output.WriteLine(
                $"  {container.ID, 4} {container.Size.X}x{container.Size.Y} on layer {container.Layer}, {container.State}, "
                    + $"lacks {container.GetRemainingCount()} of {container.Slots.Count}, takes from {string.Join(' ', container.SegmentIds)}"
            );

        output.WriteLine("Colors and shapes   wanted   given");
        var (wanted, given) = (CountWanted(level), CountGiven(level));
        foreach (var key in wanted.Keys.Union(given.Keys).OrderBy(key => key.Index))
            output.WriteLine(
                $"  {key.Color, 3} {key.Shape, -14}{wanted.GetValueOrDefault(key), 8}{given.GetValueOrDefault(key), 8}"
            );
    }

    static IEnumerable<string> FindFaults(LevelModel level)
    {
        var (wanted, given) = (CountWanted(level), CountGiven(level));
        foreach (var key in wanted.Keys.Union(given.Keys))
        {
            var (want, have) = (wanted.GetValueOrDefault(key), given.GetValueOrDefault(key));
            if (want != have)
                yield return $"Color {key.Color} {key.Shape}: {want} wanted, {have} given";
        }
        var buttons = level.GetFeatures<ConveyorSlotButtonModel>().Length;
        foreach (var container in level.AllContainers)
        {
            if (container.IsReady)
                yield return $"Container {container.ID} is complete from the start";
            if (
                container is { Kind.AcceptsBlocks: true, IsGenerator: false }
                && !container.SegmentIds.Exists(id => level.Conveyor.Lap.Exists(segment => segment.ID == id))
            )
                yield return $"Container {container.ID} takes blocks from no segment of the conveyor";
            if (container.GetFeature<SlidingDoorModel>() is { } door && door.RequiredButtons > buttons)
                yield return $"Container {container.ID} has a door for {door.RequiredButtons} buttons, and the conveyor has {buttons}";
        }
    }

    static Dictionary<BlockKey, int> CountWanted(LevelModel level) =>
        level
            .AllContainers.Where(container => container.Kind.AcceptsBlocks)
            .Concat(level.PictureBoxes)
            .SelectMany(container => container.Slots)
            .CountBy(slot => slot.SlotKey)
            .ToDictionary();

    static Dictionary<BlockKey, int> CountGiven(LevelModel level) =>
        level.GetFeatures<IBlock>().CountBy(IntendedKey).ToDictionary();

    /// <summary>Returns a block's kind, with the color that a hidden block is meant to get.</summary>
    static BlockKey IntendedKey(IBlock block) =>
        block switch
        {
            BlockHiddenModel hidden => new(hidden.HiddenColor, hidden.Shape),
            IFeatureSlaveColorKeeper keeper => new(keeper.Block.Color, keeper.Shape),
            _ => block.Key,
        };
}

using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.Painters;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>
/// Hides the blocks of some taps, and puts a painter behind the start that holds exactly their colors, in the order
/// of the solution.
/// </summary>
/// <remarks>In a sketch, "gray@0-2" hides blocks, and "painter rrb" stands beside the containers.</remarks>
sealed class Painter() : Ingredient(Word, Effect.None)
{
    const string Word = "painter";
    const int MinGroups = 2,
        MaxGroups = 3,
        MaxGroupsIfComposed = 4;

    public override string PartName => "gray";
    public override DressingStage Stage => DressingStage.Blocks;

    public override Predicate<LevelData> Removal =>
        level => level.Unpack(level.BlockHidden, block => block.Block) | Clear(level.ConveyorPainters);

    public override bool Dress(Dressing dressing)
    {
        // Hidden blocks of one container would join into a single group.
        var steps = dressing
            .Shuffled(dressing.PlainSteps)
            .DistinctBy(step => step.Taken[0].OwnerID)
            .Take(MaxGroups)
            .OrderBy(step => step.Index)
            .ToList();
        if (steps.Count < MinGroups || FindPlace(dressing.Level) is not { } segment)
            return false;
        var slots = steps.SelectMany(step => step.Taken).ToList();
        Add(dressing.Level, segment, slots.Select(slot => dressing.Level.BlockIn(slot)!.Color));
        slots.ForEach(slot => Write(dressing.Level, slot, ""));
        return true;
    }

    /// <summary>Hides the colors of some groups. The painter's order decides which of their blocks gets which.</summary>
    public override bool Dress(SketchDressing dressing)
    {
        var groups = dressing
            .Plain.SelectMany(dressing.GroupsOf)
            .Take(dressing.Random.Next(MinGroups, MaxGroupsIfComposed + 1))
            .ToList();
        var colors = groups.ConvertAll(group => new string(group.Owner.Holds[group.Cells[0]], group.Cells.Count));
        foreach (var (owner, cells) in groups)
            owner.Features.Add(new(PartName, cells, ""));
        return colors.Distinct().Count() > 1 && dressing.AddExtra(Name, string.Concat(dressing.Shuffled(colors)));
    }

    public override void Write(LevelData level, ContainerSlotData slot, string value) =>
        level.Attach(slot, new BlockHiddenData { Block = level.TakeBlock(slot) });

    public override void Write(SketchWriter writer, string value) =>
        Add(writer.Level, FindPlace(writer.Level)!, writer.ColorsOf(value));

    /// <summary>Returns the painter that the gray blocks of some containers need, or nothing. It uses up one color at a time.</summary>
    public static IEnumerable<SketchFeature> For(IEnumerable<SketchContainer> containers)
    {
        var colors =
            from container in containers
            from feature in container.Features
            where feature.Ingredient is Painter
            from cell in feature.Cells
            orderby container.Holds[cell]
            select container.Holds[cell];
        return colors.Any() ? [new(Word, string.Concat(colors))] : [];
    }

    static ConveyorSegmentData? FindPlace(LevelData level) =>
        level.ConveyorSegments.Find(segment => segment is { Type: SegmentType.Line, IsStart: false });

    static void Add(LevelData level, ConveyorSegmentData segment, IEnumerable<int> colors)
    {
        var type =
            segment.Rotation % 2 == 0 ? ConveyorPainterType.Horizontal
            : segment.Position.X < 0 ? ConveyorPainterType.VerticalLeft
            : ConveyorPainterType.VerticalRight;
        level.Attach(segment, new ConveyorPainterData { PainterType = type }).Colors.AddRange(colors);
    }
}

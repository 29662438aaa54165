using Kernel.Conveyor;
using Kernel.Mechanics.Painters;

namespace Levels.Making.Ingredients;

/// <summary>
/// Hides the blocks of some taps, and puts a painter behind the start that holds exactly their colors, in the order
/// of the solution.
/// </summary>
sealed class Painter : Ingredient
{
    const int MinGroups = 2,
        MaxGroups = 3;

    public override DressingStage Stage => DressingStage.Blocks;

    public override bool Dress(Dressing dressing)
    {
        // Hidden blocks of one container would join into a single group.
        var steps = dressing
            .Shuffled(dressing.PlainSteps)
            .DistinctBy(step => step.Taken[0].OwnerID)
            .Take(MaxGroups)
            .OrderBy(step => step.Index)
            .ToList();
        var segment = dressing.Level.ConveyorSegments.Find(segment =>
            segment is { Type: SegmentType.Line, IsStart: false }
        );
        if (steps.Count < MinGroups || segment == null)
            return false;

        var type =
            segment.Rotation % 2 == 0 ? ConveyorPainterType.Horizontal
            : segment.Position.X < 0 ? ConveyorPainterType.VerticalLeft
            : ConveyorPainterType.VerticalRight;
        var painter = dressing.Attach(segment, new ConveyorPainterData { PainterType = type });
        foreach (var slot in steps.SelectMany(step => step.Taken))
        {
            var block = dressing.TakeBlock(slot);
            dressing.Attach(slot, new BlockHiddenData { Block = block });
            painter.Colors.Add(block.Color);
        }
        return true;
    }
}

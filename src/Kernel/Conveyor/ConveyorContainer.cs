using Kernel.Animations;

namespace Kernel.Conveyor;

/// <summary>A level's conveyor with its segments, slots, arrows and unloader.</summary>
public sealed class ConveyorContainer(int id, ConveyorSegmentModel startSegment, List<ConveyorSegmentModel> segments)
    : IGraphModel
{
    public int ID => id;
    public ConveyorSegmentModel StartSegment => startSegment;

    /// <summary>All segments, in breadth-first order from the start.</summary>
    public List<ConveyorSegmentModel> Segments => segments;

    /// <summary>One lap from the start segment, along the paths of the segments.</summary>
    public List<ConveyorSegmentModel> Loop { get; } = [];

    public List<ConveyorSlotModel> Slots { get; } = [];
    public List<ConveyorArrowModel> Arrows { get; } = [];
    public ConveyorUnloaderModel Unloader { get; internal set; } = null!;

    public void AddSlot(ConveyorSlotModel slot) => Slots.Add(slot);

    public void AddArrow(ConveyorArrowModel arrow) => Arrows.Add(arrow);

    /// <summary>Enumerates one lap in the direction of travel.</summary>
    public IEnumerable<ConveyorSegmentModel> GetLap(bool flipped)
    {
        for (var i = 0; i < Loop.Count; i++)
            yield return Loop[flipped ? (Loop.Count - i) % Loop.Count : i];
    }

    /// <summary>Returns a segment's index in the lap, in the direction of travel.</summary>
    public int PositionOf(ConveyorSegmentModel segment, bool flipped) =>
        flipped ? (Loop.Count - segment.Order) % Loop.Count : segment.Order;
}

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

    /// <summary>One lap from the start segment, along the first path of each segment.</summary>
    public List<ConveyorSegmentModel> Loop { get; } = [];

    /// <summary>The segments of <see cref="Loop"/>, with those of each side branch inserted behind their fork.</summary>
    public List<ConveyorSegmentModel> Lap { get; } = [];

    public List<ConveyorSlotModel> Slots { get; } = [];
    public List<ConveyorArrowModel> Arrows { get; } = [];
    public ConveyorUnloaderModel Unloader { get; internal set; } = null!;

    /// <summary>The length of one lap, in segments.</summary>
    public float FullConveyorLength => Loop.Count;

    /// <summary>Returns how many segments lie between the start and this one. A side branch counts on from its fork.</summary>
    public int GetSegmentIndex(ConveyorSegmentModel segment)
    {
        var steps = 0;
        for (; !Loop.Contains(segment) && steps < segments.Count; steps++)
            segment = segment.Paths[0].InputModel;
        return Loop.IndexOf(segment) + steps;
    }

    public void AddSlot(ConveyorSlotModel slot) => Slots.Add(slot);

    public void AddArrow(ConveyorArrowModel arrow) => Arrows.Add(arrow);

    /// <summary>Enumerates one lap in the direction of travel.</summary>
    public IEnumerable<ConveyorSegmentModel> GetLap(bool flipped)
    {
        for (var i = 0; i < Lap.Count; i++)
            yield return Lap[flipped ? (Lap.Count - i) % Lap.Count : i];
    }

    /// <summary>Returns a segment's index in the lap, in the direction of travel.</summary>
    public int PositionOf(ConveyorSegmentModel segment, bool flipped) =>
        flipped ? (Lap.Count - segment.Order) % Lap.Count : segment.Order;
}

using Kernel.Animations;

namespace Kernel.Conveyor;

/// <summary>The conveyor of a level and all that rides on it.</summary>
public sealed class ConveyorContainer(int id, ConveyorSegmentModel startSegment, List<ConveyorSegmentModel> segments)
    : IGraphModel
{
    public int ID => id;
    public ConveyorSegmentModel StartSegment => startSegment;

    /// <summary>As a walk from the start reaches them.</summary>
    public List<ConveyorSegmentModel> Segments => segments;

    /// <summary>One lap from the start segment, along the paths of the segments.</summary>
    public List<ConveyorSegmentModel> Loop { get; } = [];

    public List<ConveyorSlotModel> Slots { get; } = [];
    public List<ConveyorArrowModel> Arrows { get; } = [];
    public ConveyorUnloaderModel Unloader { get; internal set; } = null!;

    /// <summary>The lap as blocks travel it.</summary>
    public IEnumerable<ConveyorSegmentModel> GetLap(bool flipped)
    {
        for (var i = 0; i < Loop.Count; i++)
            yield return Loop[flipped ? (Loop.Count - i) % Loop.Count : i];
    }

    /// <summary>How far along the lap a segment lies.</summary>
    public int PositionOf(ConveyorSegmentModel segment, bool flipped) =>
        flipped ? (Loop.Count - segment.Order) % Loop.Count : segment.Order;
}

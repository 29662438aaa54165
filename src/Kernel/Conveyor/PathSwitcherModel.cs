using Kernel.Level;

namespace Kernel.Conveyor;

/// <summary>Alternates each rider between the paths of a branching segment. A single path is always taken.</summary>
public sealed class PathSwitcherModel(int id, ConveyorSegmentModel segment) : IFeatureSlave, INonView
{
    // The segment that each rider chose last, in either direction of travel.
    readonly Dictionary<int, int> _chosen = [];

    public int ID => id;
    public int OwnerID { get; set; } = segment.ID;
    public bool IsActive => true;
    public FeatureData? Data => null;

    public SegmentPath? GetNextPath(int inputId, int riderId) =>
        Remember(riderId, FindAnotherPath(inputId, _chosen.GetValueOrDefault(riderId)), forwards: true)
        ?? segment.GetNextPath(inputId);

    public SegmentPath? GetPrevPath(int outputId, int riderId) =>
        Remember(riderId, FindAnotherPrevPath(outputId, _chosen.GetValueOrDefault(riderId)), forwards: false)
        ?? segment.GetPrevPath(outputId);

    public SegmentPath? FindAnotherPath(int inputId, int excludedOutputId)
    {
        foreach (var path in segment.Paths)
            if (path.InputSegmentId == inputId && path.OutputSegmentId != excludedOutputId)
                return path;
        return null;
    }

    public SegmentPath? FindAnotherPrevPath(int outputId, int excludedInputId)
    {
        foreach (var path in segment.Paths)
            if (path.OutputSegmentId == outputId && path.InputSegmentId != excludedInputId)
                return path;
        return null;
    }

    SegmentPath? Remember(int riderId, SegmentPath? path, bool forwards)
    {
        if (path != null)
            _chosen[riderId] = forwards ? path.OutputSegmentId : path.InputSegmentId;
        return path;
    }
}

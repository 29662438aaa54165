using Kernel.Level;

namespace Kernel.Conveyor;

/// <summary>Alternates each rider between the paths of a branching segment.</summary>
public sealed class PathSwitcherModel(int id, ConveyorSegmentModel segment) : IFeatureSlave, INonView
{
    // The segment that each rider chose last, in either direction of travel.
    readonly Dictionary<int, int> _chosen = [];

    public int ID => id;
    public int OwnerID { get; set; } = segment.ID;
    public bool IsActive => true;
    public FeatureData? Data => null;

    public SegmentPath? GetNextPath(int inputId, int riderId) =>
        Choose(riderId, path => path.InputModel.ID == inputId, static path => path.OutputModel.ID);

    public SegmentPath? GetPrevPath(int outputId, int riderId) =>
        Choose(riderId, path => path.OutputModel.ID == outputId, static path => path.InputModel.ID);

    SegmentPath? Choose(int riderId, Predicate<SegmentPath> isOpen, Func<SegmentPath, int> leadsTo)
    {
        var last = _chosen.TryGetValue(riderId, out var chosen) ? chosen : (int?)null;
        var path = segment.Paths.Find(path => isOpen(path) && leadsTo(path) != last);
        if (path != null)
            _chosen[riderId] = leadsTo(path);
        return path;
    }
}

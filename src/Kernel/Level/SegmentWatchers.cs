using Kernel.Containers;

namespace Kernel.Level;

/// <summary>The containers that take blocks from each conveyor segment, in level order.</summary>
sealed class SegmentWatchers
{
    static readonly List<ContainerModel> None = [];

    readonly Dictionary<int, List<ContainerModel>> _bySegment = [];

    public List<ContainerModel> this[int segmentId] => _bySegment.GetValueOrDefault(segmentId, None);

    public void Add(ContainerModel container)
    {
        Remove(container);
        foreach (var id in container.SegmentIds.Distinct())
        {
            _bySegment.TryAdd(id, []);
            _bySegment[id].Add(container);
            _bySegment[id].Sort(static (a, b) => a.Order.CompareTo(b.Order));
        }
    }

    public void Remove(ContainerModel container)
    {
        foreach (var watchers in _bySegment.Values)
            watchers.Remove(container);
    }
}

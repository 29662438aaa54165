using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Kernel.Mechanics.Towers;

namespace Kernel.Mechanics.PlagueFigures;

/// <summary>The cells onto which one connected group of figures can grow, each with its direction.</summary>
public sealed class PlagueCluster : List<(ISlot Slot, Direction Direction)>;

/// <summary>Tracks the figures of one container or of one layer of a tower, and finds where they can grow.</summary>
public sealed class PlagueObserverModel(int id, LevelModel level, IGridContainer host, int layer) : IFeature, INonView
{
    readonly Dictionary<ISlot, PlagueFigureModel> _figures = [];
    readonly List<PlagueCluster> _clusters = [];
    bool _towerWasBlocked;

    public int ID => id;
    public FeatureData? Data => null;
    public bool IsActive => _figures.Count > 0;
    public int ContainerID => host.ID;

    /// <summary>The result of the last successful <see cref="TryCreateGrowClusters"/>.</summary>
    public IReadOnlyList<PlagueCluster> ActiveClusters => _clusters;

    /// <summary>Returns whether the host is closed.</summary>
    /// <param name="visible">Whether the host is on the field and not under fog.</param>
    public bool IsBlocked(out bool visible)
    {
        visible = host is not ContainerModel container || !container.IsGenerator && level.IsVisibleContainer(container);
        return host is not (TowerModel or ContainerModel { IsGenerator: true } or ContainerModel { IsBlocked: false });
    }

    /// <summary>Returns whether the plague grows now. A tower layer that was just uncovered waits one move.</summary>
    public bool TryCreateGrowClusters()
    {
        if (!IsActive || IsBlocked(out var visible) || !visible)
            return false;
        if (host is TowerModel)
        {
            var wasBlocked = _towerWasBlocked;
            _towerWasBlocked = _figures.Values.All(static figure => figure.IsBlocked);
            if (wasBlocked || _towerWasBlocked)
                return false;
        }
        CreateClusters();
        return _clusters.Count > 0;
    }

    public bool IsValidSlotToPlague(ISlot slot) =>
        slot.Layer == layer
        && IsUncovered(slot)
        && slot.Block is IBlockColorFeature { Spring: false } and not BombColorModel
        && !slot.Features.Any(static feature => feature is IBlockerFeature and not PlagueFigureModel);

    internal void Register(PlagueFigureModel figure)
    {
        if (!IsActive)
            _towerWasBlocked = figure.IsBlocked;
        _figures.Add(figure.OwnerSlot, figure);
    }

    internal void Unregister(PlagueFigureModel figure)
    {
        _figures.Remove(figure.OwnerSlot);
        if (!IsActive)
            level.RemoveFeature(this);
    }

    static bool IsUncovered(ISlot slot) => slot is not IOverlapping { IsOverlapped: true };

    /// <summary>
    /// Finds the candidates of each undamaged group. A cell belongs to the first group that reaches it, and every
    /// region keeps one cell that no group may take.
    /// </summary>
    void CreateClusters()
    {
        _clusters.Clear();
        var regions = FindRegions();
        var visited = new HashSet<ISlot>();
        foreach (var start in _figures.Keys)
        {
            var group = Flood(start, visited, slot => _figures.ContainsKey(slot) && IsUncovered(slot));
            if (group.Exists(slot => _figures[slot].IsDamaged))
                continue;
            var cluster = new PlagueCluster();
            foreach (var (slot, direction) in group.SelectMany(host.GetNeighborEx))
                if (slot.IsAvailable && regions.Find(region => region.Contains(slot)) is { Count: >= 2 } region)
                {
                    region.Remove(slot);
                    cluster.Add((slot, direction));
                }
            if (cluster.Count > 0)
                _clusters.Add(cluster);
        }
    }

    /// <summary>Returns the free cells of each connected area of blocks that the plague can cover.</summary>
    List<List<ISlot>> FindRegions()
    {
        var visited = new HashSet<ISlot>();
        var regions = new List<List<ISlot>>();
        foreach (var start in host.GetAllSlots())
        {
            var region = Flood(start, visited, IsValidSlotToPlague);
            region.RemoveAll(_figures.ContainsKey);
            if (region.Count >= 2)
                regions.Add(region);
        }
        return regions;
    }

    /// <summary>Returns the unvisited cells that pass a test and are connected to the start, breadth first.</summary>
    List<ISlot> Flood(ISlot start, HashSet<ISlot> visited, Func<ISlot, bool> belongs)
    {
        List<ISlot> found = !visited.Contains(start) && belongs(start) ? [start] : [];
        visited.UnionWith(found);
        for (var i = 0; i < found.Count; i++)
            foreach (var (neighbor, _) in host.GetNeighborEx(found[i]))
                if (belongs(neighbor) && visited.Add(neighbor))
                    found.Add(neighbor);
        return found;
    }
}

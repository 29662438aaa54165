using Kernel.Containers;
using Kernel.Level;

namespace Kernel.Moves;

/// <summary>Base class of processes that remove objects which cover others.</summary>
internal abstract class UncoverDataProcess : CoreDataProcess
{
    /// <summary>The objects that are no longer covered.</summary>
    public List<IOverlapping> UnblockedObjects { get; } = [];

    /// <summary>Whether each covered container was hidden before the removal, by id.</summary>
    public Dictionary<int, bool> PrevUnlockedContainersStates { get; } = [];

    public IEnumerable<ContainerModel> UnblockedContainers => UnblockedObjects.OfType<ContainerModel>();

    /// <summary>Removes an object from play and uncovers the objects below it.</summary>
    protected void Remove(ObjectWithFeaturesModel model, IEnumerable<int> coveredIds)
    {
        NotifyFeatures(model);
        LevelModel.RemoveObject(model);
        foreach (var observer in LevelModel.GetObjects<IRemovalObserver>())
            observer.RemoveOverlappedObject(model.ID);
        foreach (var id in coveredIds)
            Uncover(id, model.ID);
    }

    protected void NotifyFeatures(ObjectWithFeaturesModel model)
    {
        if (model.HasFeature<IRemovedWithOwner>())
            foreach (var feature in model.GetFeatures<IRemovedWithOwner>().ToList())
                feature.OnRemovedWithOwner(LevelModel);
    }

    void Uncover(int id, int coverId)
    {
        if (!LevelModel.TryGetObject<IOverlapping>(id, out var covered))
            return;
        if (covered is ContainerModel container)
            PrevUnlockedContainersStates.TryAdd(id, LevelModel.IsHidden(container));
        covered.RemoveOverlap(coverId);
        if (!covered.IsOverlapped && !UnblockedObjects.Contains(covered))
            UnblockedObjects.Add(covered);
    }
}

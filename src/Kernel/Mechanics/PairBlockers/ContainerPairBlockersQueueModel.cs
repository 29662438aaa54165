using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Mechanics.PairBlockers;

/// <summary>Keys that wait for a lock they fit.</summary>
public sealed class ContainerPairBlockersQueueModel(int id) : ObjectWithFeaturesModel, INonView
{
    public override int ID => id;
    public override LevelObjectType ObjectType => LevelObjectType.ContainerPairBlockersQueue;

    /// <summary>The newest key first.</summary>
    public IEnumerable<ContainerPairKeyModel> Queue => GetFeatures<ContainerPairKeyModel>().Reverse();
}

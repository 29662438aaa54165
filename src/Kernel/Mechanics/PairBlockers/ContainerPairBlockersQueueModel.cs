using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Mechanics.PairBlockers;

/// <summary>Holds the keys that wait for a matching lock.</summary>
public sealed class ContainerPairBlockersQueueModel(int id) : ObjectWithFeaturesModel, INonView
{
    public override int ID => id;
    public override LevelObjectType ObjectType => LevelObjectType.ContainerPairBlockersQueue;

    /// <summary>The waiting keys, newest first.</summary>
    public IEnumerable<ContainerPairKeyModel> Queue => GetFeatures<ContainerPairKeyModel>().Reverse();
}

using System.Numerics;
using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Mechanics.PairBlockers;

/// <summary>Holds the keys that wait for a matching lock.</summary>
/// <param name="position">The center of the strip that shows them.</param>
public sealed class ContainerPairBlockersQueueModel(int id, Vector2 position) : ObjectWithFeaturesModel
{
    readonly List<ContainerPairKeyModel> _keys = [];

    public override int ID => id;
    public override LevelObjectType ObjectType => LevelObjectType.ContainerPairBlockersQueue;
    public Vector2 Position => position;

    /// <summary>The waiting keys, newest first.</summary>
    public IReadOnlyList<ContainerPairKeyModel> Queue => _keys;

    protected override void OnAddFeature(IFeatureSlave feature) => _keys.Insert(0, (ContainerPairKeyModel)feature);

    protected override void OnRemoveFeature(IFeatureSlave feature) => _keys.Remove((ContainerPairKeyModel)feature);
}

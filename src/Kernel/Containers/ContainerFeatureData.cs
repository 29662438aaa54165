using Kernel.Level;

namespace Kernel.Containers;

/// <summary>The record of a feature whose owner must be a container.</summary>
public abstract class ContainerFeatureData : FeatureOwnerData
{
    public override void Check(LevelCheck check) => check.Refers<ContainerData>(OwnerID);
}

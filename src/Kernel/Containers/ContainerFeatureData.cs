using Kernel.Level;

namespace Kernel.Containers;

/// <summary>Something that a container carries, and nothing else could.</summary>
public abstract class ContainerFeatureData : FeatureOwnerData
{
    public override void Check(LevelCheck check) => check.Refers<ContainerData>(OwnerID);
}

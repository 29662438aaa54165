using Kernel.Level;

namespace Kernel.Containers;

/// <summary>A feature whose owner is a container.</summary>
public interface IContainerFeature : IFeatureSlave
{
    ContainerModel OwnerModel { get; }
}

/// <summary>A feature that makes its container one side of a pair. It is active while that side is at the back.</summary>
internal interface IContainerSide : IContainerBlocker
{
    /// <summary>The other side.</summary>
    ContainerModel LinkedModel { get; }
}

/// <summary>A connection between two containers, which appears after them.</summary>
internal interface IContainerLink : IFeature;

public abstract class ContainerFeatureModel<TData>(TData data)
    : MechanicModel<TData, ContainerModel>(data),
        IContainerFeature
    where TData : ContainerFeatureData
{
    public bool IsOverlapped => OwnerModel.IsOverlapped;
}

using Kernel.Containers;

namespace Kernel.Mechanics.PhantomBoxes;

/// <summary>The container takes nothing, and leaves once it is empty.</summary>
public sealed class PhantomBoxData : ContainerFeatureData
{
    public override PhantomBoxModel ToModel() => new(this);
}

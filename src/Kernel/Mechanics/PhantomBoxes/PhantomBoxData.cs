using Kernel.Containers;

namespace Kernel.Mechanics.PhantomBoxes;

/// <summary>Marks a container that accepts no blocks and is removed once it is empty.</summary>
public sealed class PhantomBoxData : ContainerFeatureData
{
    public override PhantomBoxModel ToModel() => new(this);
}

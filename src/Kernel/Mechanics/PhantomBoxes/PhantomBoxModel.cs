using Kernel.Containers;
using Kernel.Level;

namespace Kernel.Mechanics.PhantomBoxes;

public sealed class PhantomBoxModel(PhantomBoxData data) : FeatureModel<PhantomBoxData>(data), IOwnerKeeper
{
    public ContainerModel? OwnerModel { get; private set; }

    public void SetOwner(ObjectWithFeaturesModel owner) => OwnerModel = owner as ContainerModel;
}

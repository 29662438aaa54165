using Kernel.Containers;
using Kernel.Level;

namespace Kernel.Mechanics.PhantomBoxes;

public sealed class PhantomBoxModel(PhantomBoxData data) : FeatureModel<PhantomBoxData, ContainerModel>(data);

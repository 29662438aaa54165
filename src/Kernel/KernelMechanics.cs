using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.PhantomBoxes;
using Kernel.View;

namespace Kernel;

/// <summary>The mechanics of the game. A new one is a folder and a line here; what it does takes the places it names, not this one.</summary>
public static class KernelMechanics
{
    public static MechanicPlan Plan { get; } = new(
        new LevelViews(),
        new ConveyorMechanic(),
        new ContainerMechanic(),
        new StorageMechanic(),
        new PhantomBoxMechanic(),
        new PairBlockerMechanic());
}

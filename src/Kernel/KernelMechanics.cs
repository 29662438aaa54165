using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.PhantomBoxes;
using Kernel.Mechanics.ReverseLevers;
using Kernel.Moves;
using Kernel.View;

namespace Kernel;

/// <summary>The list of all mechanics. Each has one folder and one line here; the order is irrelevant.</summary>
public static class KernelMechanics
{
    public static MechanicPlan Plan { get; } =
        new(
            new LevelViews(),
            new ConveyorMechanic(),
            new ContainerMechanic(),
            new StorageMechanic(),
            new CoreMoves(),
            new PhantomBoxMechanic(),
            new PairBlockerMechanic(),
            new ReverseLeverMechanic()
        );
}

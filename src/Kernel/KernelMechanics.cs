using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.PhantomBoxes;
using Kernel.Mechanics.ReverseLevers;
using Kernel.Moves;
using Kernel.View;

namespace Kernel;

/// <summary>The mechanics of the game. A new one is a folder and a line here. The order of the lines means nothing.</summary>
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

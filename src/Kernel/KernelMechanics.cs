using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.BlockBoxes;
using Kernel.Mechanics.Bombs;
using Kernel.Mechanics.CoreCurrencies;
using Kernel.Mechanics.FigureGenerators;
using Kernel.Mechanics.Generators;
using Kernel.Mechanics.Painters;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.PhantomBoxes;
using Kernel.Mechanics.PictureBoxes;
using Kernel.Mechanics.PlagueFigures;
using Kernel.Mechanics.ReverseLevers;
using Kernel.Mechanics.RewardBoxes;
using Kernel.Mechanics.Springs;
using Kernel.Mechanics.Towers;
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
            new SpringMechanic(),
            new BlockBoxMechanic(),
            new PlagueMechanic(),
            new PainterMechanic(),
            new BombMechanic(),
            new TowerMechanic(),
            new GeneratorMechanic(),
            new FigureGeneratorMechanic(),
            new RewardBoxMechanic(),
            new CoreCurrencyMechanic(),
            new PictureBoxMechanic(),
            new PhantomBoxMechanic(),
            new PairBlockerMechanic(),
            new ReverseLeverMechanic()
        );
}

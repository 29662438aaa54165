using Kernel.Boosters;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.BlockBoxes;
using Kernel.Mechanics.Bombs;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Mechanics.CoreCurrencies;
using Kernel.Mechanics.Curtains;
using Kernel.Mechanics.FigureGenerators;
using Kernel.Mechanics.FlippingContainers;
using Kernel.Mechanics.Fog;
using Kernel.Mechanics.Generators;
using Kernel.Mechanics.HalfLockers;
using Kernel.Mechanics.LinkedLids;
using Kernel.Mechanics.MysteryBlocks;
using Kernel.Mechanics.Painters;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.PhantomBoxes;
using Kernel.Mechanics.PictureBoxes;
using Kernel.Mechanics.PlagueFigures;
using Kernel.Mechanics.ReverseLevers;
using Kernel.Mechanics.RewardBoxes;
using Kernel.Mechanics.Ropes;
using Kernel.Mechanics.SlidingDoors;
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
            new BoosterMechanic(),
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
            new ContainerBlockerMechanic(),
            new RopeMechanic(),
            new FlippingContainerMechanic(),
            new LinkedLidMechanic(),
            new HalfLockerMechanic(),
            new SlidingDoorMechanic(),
            new CurtainMechanic(),
            new FogMechanic(),
            new MysteryMechanic(),
            new ReverseLeverMechanic()
        );
}

using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Mechanics.BlockBoxes;
using Kernel.Mechanics.Bombs;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Mechanics.Curtains;
using Kernel.Mechanics.FigureGenerators;
using Kernel.Mechanics.FlippingContainers;
using Kernel.Mechanics.Generators;
using Kernel.Mechanics.HalfLockers;
using Kernel.Mechanics.LinkedLids;
using Kernel.Mechanics.MysteryBlocks;
using Kernel.Mechanics.Painters;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.PhantomBoxes;
using Kernel.Mechanics.PlagueFigures;
using Kernel.Mechanics.Ropes;
using Kernel.Mechanics.SlidingDoors;
using Kernel.Mechanics.Towers;
using static Kernel.Level.LevelMechanicIds;

namespace Kernel.Level;

/// <summary>Lists the mechanics that a level uses, by their <see cref="LevelMechanicIds"/>.</summary>
public static class LevelMechanicsResolver
{
    static readonly (string Name, Func<LevelModel, bool> IsUsed)[] Mechanics =
    [
        (Multicolor, static level => level.AllContainers.Exists(static container => container.ColorMap.Count > 1)),
        (MysteryBlock, Has<BlockMysteryModel>),
        (MysteryBox, static level => level.AllContainers.Exists(static container => container.Mystery)),
        (BlockBox, Has<BlockBoxModel>),
        (Portal, Has<ConveyorPortalModel>),
        (LockerNdo, static level => HasBlocker(level, ContainerBlockerSkin.Black)),
        (LockerIce, static level => HasBlocker(level, ContainerBlockerSkin.Ice)),
        (DifferentForm, static level =>
            level.GetFeatures<BlockColorModel>().Any(static block => block.Shape != BlockShape.Box)
        ),
        (BoxRope, Has<ContainerRopeModel>),
        (PhantomBox, Has<PhantomBoxModel>),
        (FieldBlocks, Has<TowerModel>),
        (Bomb, Has<BombColorModel>),
        (Generator, Has<GeneratorModel>),
        (ConveyorSlot, Has<ConveyorColorSlotModel>),
        (FigureGenerator, Has<FigureGeneratorModel>),
        (SpringFigure, static level => level.GetFeatures<IBlockColorFeature>().Any(static block => block.Spring)),
        (CutAndRope, static level => HasPairBlocker(level, ContainerPairBlockerSkin.CutRope)),
        (KeyAndLock, static level => HasPairBlocker(level, ContainerPairBlockerSkin.KeyLock)),
        (HalfLocker, Has<HalfLockerContainerModel>),
        (FigurePaint, Has<ConveyorPainterModel>),
        (FlippingBox, Has<FlippingContainerModel>),
        (LinkedLid, Has<LinkedLidBlockerModel>),
        (SlidingDoors, Has<SlidingDoorModel>),
        (Curtain, Has<CurtainModel>),
        (LockedSlot, Has<ConveyorSlotButtonModel>),
        (PlagueFigure, Has<PlagueFigureModel>),
    ];

    public static IEnumerable<string> Names => Mechanics.Select(static mechanic => mechanic.Name);

    /// <summary>Returns the mechanics that the level holds at the time the sequence is enumerated.</summary>
    public static IEnumerable<string> GetMechanics(LevelModel level) =>
        Mechanics.Where(mechanic => mechanic.IsUsed(level)).Select(static mechanic => mechanic.Name);

    static bool Has<T>(LevelModel level) => level.ContainType<T>();

    static bool HasBlocker(LevelModel level, ContainerBlockerSkin skin) =>
        level.GetFeatures<ContainerBlockerModel>().Any(blocker => blocker.Data.Skin == skin);

    static bool HasPairBlocker(LevelModel level, ContainerPairBlockerSkin skin) =>
        level.GetFeatures<ContainerPairBlockerModel>().Any(blocker => blocker.Data.Skin == skin);
}

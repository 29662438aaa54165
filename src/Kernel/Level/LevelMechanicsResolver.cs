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

namespace Kernel.Level;

/// <summary>Lists the mechanics that a level uses, by the names that quests refer to.</summary>
public static class LevelMechanicsResolver
{
    static readonly (string Name, Func<LevelModel, bool> IsUsed)[] Mechanics =
    [
        ("multicolor", static level => level.AllContainers.Exists(static container => container.ColorMap.Count > 1)),
        ("mystery_block", Has<BlockMysteryModel>),
        ("mystery_box", static level => level.AllContainers.Exists(static container => container.Mystery)),
        ("block_box", Has<BlockBoxModel>),
        ("portal", Has<ConveyorPortalModel>),
        ("locker_nDo", static level => HasBlocker(level, ContainerBlockerSkin.Black)),
        ("locker_Ice", static level => HasBlocker(level, ContainerBlockerSkin.Ice)),
        ("different_form", static level =>
            level.GetFeatures<BlockColorModel>().Any(static block => block.Shape != BlockShape.Box)
        ),
        ("box_rope", Has<ContainerRopeModel>),
        ("phantom_box", Has<PhantomBoxModel>),
        ("field_blocks", Has<TowerModel>),
        ("bomb", Has<BombColorModel>),
        ("generator", Has<GeneratorModel>),
        ("conveyor_slot", Has<ConveyorColorSlotModel>),
        ("figure_generator", Has<FigureGeneratorModel>),
        ("spring_figure", static level => level.GetFeatures<IBlockColorFeature>().Any(static block => block.Spring)),
        ("cut_and_rope", static level => HasPairBlocker(level, ContainerPairBlockerSkin.CutRope)),
        ("key_and_lock", static level => HasPairBlocker(level, ContainerPairBlockerSkin.KeyLock)),
        ("half_locker", Has<HalfLockerContainerModel>),
        ("figure_paint", Has<ConveyorPainterModel>),
        ("flipping_box", Has<FlippingContainerModel>),
        ("linked_lid", Has<LinkedLidBlockerModel>),
        ("sliding_doors", Has<SlidingDoorModel>),
        ("curtain", Has<CurtainModel>),
        ("locked_slot", Has<ConveyorSlotButtonModel>),
        ("plague_figure", Has<PlagueFigureModel>),
    ];

    /// <summary>Returns the mechanics that the level holds at the time the sequence is enumerated.</summary>
    public static IEnumerable<string> GetMechanics(LevelModel level) =>
        Mechanics.Where(mechanic => mechanic.IsUsed(level)).Select(static mechanic => mechanic.Name);

    static bool Has<T>(LevelModel level) => level.ContainType<T>();

    static bool HasBlocker(LevelModel level, ContainerBlockerSkin skin) =>
        level.GetFeatures<ContainerBlockerModel>().Any(blocker => blocker.Data.Skin == skin);

    static bool HasPairBlocker(LevelModel level, ContainerPairBlockerSkin skin) =>
        level.GetFeatures<ContainerPairBlockerModel>().Any(blocker => blocker.Data.Skin == skin);
}

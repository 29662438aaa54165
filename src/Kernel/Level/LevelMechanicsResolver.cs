using Kernel.Blocks;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Mechanics.PairBlockers;

namespace Kernel.Level;

/// <summary>Lists the mechanics that a level uses, by the names that quests refer to.</summary>
public static class LevelMechanicsResolver
{
    static readonly (string Name, Func<LevelData, bool> IsUsed)[] Mechanics =
    [
        ("multicolor", IsMulticolor),
        ("mystery_block", static level => level.BlockMystery.Count > 0),
        ("mystery_box", static level => level.CellBlocks.Exists(static container => container.Mystery)),
        ("block_box", static level => level.BlockBox.Count > 0),
        ("portal", static level => level.ConveyorPortals.Count > 0),
        ("locker_nDo", static level =>
            level.ContainerBlockers.Exists(static blocker => blocker.Skin == ContainerBlockerSkin.Black)
        ),
        ("locker_Ice", static level =>
            level.ContainerBlockers.Exists(static blocker => blocker.Skin == ContainerBlockerSkin.Ice)
        ),
        ("different_form", static level => level.BlockColors.Exists(static block => block.Shape != BlockShape.Box)),
        ("box_rope", static level => level.ContainerRopes.Count > 0),
        ("phantom_box", static level => level.PhantomBoxes.Count > 0),
        ("field_blocks", static level => level.Towers.Count > 0),
        ("bomb", static level => level.BombColors.Count > 0),
        ("generator", static level => level.Generators.Count > 0),
        ("conveyor_slot", static level => level.ConveyorColorSlots.Count > 0),
        ("figure_generator", static level => level.FigureGenerators.Count > 0),
        ("spring_figure", static level =>
            level.BlockColors.Exists(static block => block.Spring)
            || level.BlockHidden.Exists(static hidden => hidden.Block is { Spring: true })
        ),
        ("cut_and_rope", static level => HasPairBlocker(level, ContainerPairBlockerSkin.CutRope)),
        ("key_and_lock", static level => HasPairBlocker(level, ContainerPairBlockerSkin.KeyLock)),
        ("half_locker", static level => level.HalfLockerContainers.Count > 0),
        ("figure_paint", static level => level.ConveyorPainters.Count > 0),
        ("flipping_box", static level => level.FlippingBoxes.Count > 0),
        ("linked_lid", static level => level.LinkedLidBlockers.Count > 0),
        ("sliding_doors", static level => level.SlidingDoors.Count > 0),
        ("curtain", static level => level.Curtains.Count > 0),
        ("locked_slot", static level => level.ConveyorButtons.Count > 0),
        ("plague_figure", static level => level.PlagueFigures.Count > 0),
    ];

    /// <summary>Returns the mechanics that the level had at its start.</summary>
    public static IEnumerable<string> GetMechanics(LevelModel level) =>
        Mechanics.Where(mechanic => mechanic.IsUsed(level.LevelData)).Select(static mechanic => mechanic.Name);

    /// <summary>Returns whether any container accepts more than one kind of block.</summary>
    static bool IsMulticolor(LevelData level) =>
        level
            .CellSlots.Where(static cell => cell.Color >= 0)
            .GroupBy(static cell => cell.OwnerID)
            .Any(static cells => cells.DistinctBy(static cell => (cell.Color, cell.Shape)).Skip(1).Any());

    static bool HasPairBlocker(LevelData level, ContainerPairBlockerSkin skin) =>
        level.ContainerPairBlockers.Exists(blocker => blocker.Skin == skin);
}

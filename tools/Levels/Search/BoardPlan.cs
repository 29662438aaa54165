using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.Curtains;
using Kernel.Mechanics.FigureGenerators;
using Kernel.Mechanics.Fog;
using Kernel.Mechanics.Generators;
using Kernel.Mechanics.PictureBoxes;
using Kernel.Mechanics.Towers;

namespace Levels.Search;

/// <summary>A container, whose cells are consecutive from <paramref name="First"/>.</summary>
/// <param name="Covers">The containers that it covers.</param>
/// <param name="IsCrate">Whether it accepts no blocks and leaves when empty.</param>
readonly record struct PlannedContainer(int First, int Count, int[] Covers, int CoveredBy, bool IsCrate);

/// <summary>
/// A level encoded as small integers for the search. Block kinds start at 1; 0 is empty. Rejects levels with
/// mechanics that <see cref="Board"/> does not implement.
/// </summary>
sealed class BoardPlan
{
    readonly Dictionary<BlockKey, byte> _kinds = [];

    public BoardPlan(LevelModel level)
    {
        if (FindUnsupported(level) is { } unsupported)
            throw new NotSupportedException($"The search cannot play a {unsupported.GetType().Name}");

        var containers = InConveyorOrder(level);
        var slots = containers.SelectMany(container => container.Slots).ToList();
        var places = slots.Index().ToDictionary(slot => slot.Item.ID, slot => slot.Index);
        Containers =
        [
            .. containers.Select(container => new PlannedContainer(
                places[container.Slots[0].ID],
                container.Slots.Count,
                [.. container.CoveredIds.Select(id => containers.FindIndex(other => other.ID == id))],
                container.Overlapped.Count,
                !container.Kind.AcceptsBlocks
            )),
        ];
        CellIds = [.. slots.Select(slot => slot.ID)];
        Targets = [.. slots.Select(slot => slot.OwnerModel.Kind.AcceptsBlocks ? KindOf(slot.SlotKey) : (byte)0)];
        Blocks = [.. slots.Select(slot => slot.Block is { } block ? KindOf(block.Key) : (byte)0)];
        Neighbours =
        [
            .. slots.Select(slot => slot.OwnerModel.GetNeighborEx(slot).Select(next => places[next.Slot.ID]).ToArray()),
        ];
        SlotCount = level.Conveyor.Slots.Count;
        ReservedSlots = [.. _kinds.Keys.Select(KeptFor).Prepend(0)];

        int KeptFor(BlockKey key) => level.GetFeatures<ConveyorColorSlotModel>().Count(slot => slot.Color == key.Color);
    }

    /// <summary>The containers, in the order in which the conveyor passes them.</summary>
    public PlannedContainer[] Containers { get; }

    public int[] CellIds { get; }
    public byte[] Targets { get; }
    public byte[] Blocks { get; }

    /// <summary>The neighbors of each cell, in the order in which a tap spreads.</summary>
    public int[][] Neighbours { get; }

    /// <summary>Returns the number of a block kind, or 0 if it is not in the level.</summary>
    public byte FindKind(BlockKey? key) => key is { } known ? _kinds.GetValueOrDefault(known) : (byte)0;

    public int Kinds => _kinds.Count;

    /// <summary>The number of conveyor slots, including reserved ones.</summary>
    public int SlotCount { get; }

    /// <summary>The number of conveyor slots reserved for each kind's color.</summary>
    public int[] ReservedSlots { get; }

    byte KindOf(BlockKey key)
    {
        if (!_kinds.TryGetValue(key, out var kind))
            _kinds[key] = kind = (byte)(_kinds.Count + 1);
        return kind;
    }

    /// <summary>Returns <c>null</c> if the search cannot play the level.</summary>
    public static BoardPlan? TryCreate(LevelModel level) => FindUnsupported(level) == null ? new(level) : null;

    static object? FindUnsupported(LevelModel level) =>
        level.AllFeatures.FirstOrDefault(feature =>
            feature
                is not (
                    BlockColorModel { Data.Spring: false }
                    or IContainerKindProvider
                    or ConveyorColorSlotModel
                    or ConveyorPortalModel
                    or PathSwitcherModel
                )
        )
        ?? level.AllLogicModels.OfType<FogModel>().FirstOrDefault()
        ?? level
            .GetObjects<object>()
            .FirstOrDefault(part =>
                part is CurtainModel or GeneratorModel or TowerModel or FigureGeneratorModel or PictureSlotModel
            );

    /// <summary>Orders containers along the conveyor. Within a segment, the last one added comes first.</summary>
    static List<ContainerModel> InConveyorOrder(LevelModel level) =>
        [
            .. level
                .Conveyor.GetLap(level.ConveyorFlipped)
                .SelectMany(segment => level.GetWatchers(segment.ID).AsEnumerable().Reverse())
                .Distinct(),
        ];
}

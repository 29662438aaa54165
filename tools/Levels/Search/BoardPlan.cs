using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.PhantomBoxes;

namespace Levels.Search;

/// <summary>A container. Its cells follow each other from <paramref name="First"/> on.</summary>
/// <param name="Covers">The trays it lies on.</param>
/// <param name="IsCrate">Takes nothing, and leaves when it is empty.</param>
readonly record struct Tray(int First, int Count, int[] Covers, int CoveredBy, bool IsCrate);

/// <summary>
/// What a level is made of, in the small numbers that a search works with. Kinds of blocks count from 1; 0 is nothing. It is read from
/// the game's own model, and refuses what <see cref="Board"/> doesn't know how to play.
/// </summary>
sealed class BoardPlan
{
    static readonly HashSet<Type> Known =
    [
        typeof(BlockColorModel),
        typeof(PhantomBoxModel),
        typeof(ConveyorColorSlotModel),
    ];

    readonly Dictionary<BlockKey, byte> _kinds = [];

    public BoardPlan(LevelModel level)
    {
        if (level.AllFeatures.FirstOrDefault(feature => !Known.Contains(feature.GetType())) is { } stranger)
            throw new NotSupportedException($"The search cannot play a {stranger.GetType().Name}");

        var containers = InPassing(level);
        var slots = containers.SelectMany(container => container.Slots).ToList();
        var places = slots.Index().ToDictionary(slot => slot.Item.ID, slot => slot.Index);
        Trays =
        [
            .. containers.Select(container => new Tray(
                places[container.Slots[0].ID],
                container.Slots.Count,
                [.. container.CoveredIds.Select(id => containers.FindIndex(other => other.ID == id))],
                container.Overlapped.Count,
                container.IsPhantom
            )),
        ];
        CellIds = [.. slots.Select(slot => slot.ID)];
        Wants = [.. slots.Select(slot => slot.OwnerModel.IsPhantom ? (byte)0 : KindOf(slot.SlotKey))];
        Blocks = [.. slots.Select(slot => slot.Block is { } block ? KindOf(block.Key) : (byte)0)];
        Neighbours =
        [
            .. slots.Select(slot => slot.OwnerModel.GetNeighborEx(slot).Select(next => places[next.Slot.ID]).ToArray()),
        ];
        Seats = level.Conveyor.Slots.Count;
        KeptSeats = [.. _kinds.Keys.Select(KeptFor).Prepend(0)];

        int KeptFor(BlockKey key) => level.GetFeatures<ConveyorColorSlotModel>().Count(seat => seat.Color == key.Color);
    }

    /// <summary>As a block meets them from the start of the conveyor.</summary>
    public Tray[] Trays { get; }

    public int[] CellIds { get; }
    public byte[] Wants { get; }
    public byte[] Blocks { get; }

    /// <summary>In the order in which a tap spreads.</summary>
    public int[][] Neighbours { get; }

    /// <summary>Of a kind that is nowhere in the level too: 0.</summary>
    public byte FindKind(BlockKey? key) => key is { } known ? _kinds.GetValueOrDefault(known) : (byte)0;

    public int Kinds => _kinds.Count;

    /// <summary>Places on the conveyor, those included that are kept for a colour.</summary>
    public int Seats { get; }

    /// <summary>By kind: places that only its colour may take.</summary>
    public int[] KeptSeats { get; }

    byte KindOf(BlockKey key)
    {
        if (!_kinds.TryGetValue(key, out var kind))
            _kinds[key] = kind = (byte)(_kinds.Count + 1);
        return kind;
    }

    /// <summary>At one segment the container that joined the level last is asked first.</summary>
    static List<ContainerModel> InPassing(LevelModel level) =>
        [
            .. level
                .Conveyor.GetLap(level.ConveyorFlipped)
                .SelectMany(segment => level.GetWatchers(segment.ID).AsEnumerable().Reverse())
                .Distinct(),
        ];
}

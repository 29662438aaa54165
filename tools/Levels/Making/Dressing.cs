using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Levels.Search;

namespace Levels.Making;

/// <summary>One tap of a solution and the state after all deliverable blocks have arrived.</summary>
/// <param name="Taken">The slots whose blocks the tap takes, starting with the tapped one.</param>
/// <param name="Installed">The slots that hold their required block afterwards.</param>
sealed record SolutionStep(
    int Index,
    IReadOnlyList<ContainerSlotData> Taken,
    IReadOnlySet<ContainerSlotData> Installed,
    int BlocksOnConveyor
);

/// <summary>A container, and the steps of the solution at which things happen to it.</summary>
sealed class TimedContainer(ContainerData record, List<ContainerSlotData> slots, bool isCrate)
{
    public ContainerData Record => record;
    public IReadOnlyList<ContainerSlotData> Slots => slots;
    public bool IsCrate => isCrate;

    /// <summary>The step that uncovers it, or -1 if it is free from the start.</summary>
    public int Opens { get; set; } = -1;

    /// <summary>The steps that take blocks from it or deliver blocks to it, in order.</summary>
    public List<int> Uses { get; } = [];

    public int Completed { get; set; }

    /// <summary>The step at which it leaves. Ropes and a second side make this later than <see cref="Completed"/>.</summary>
    public int Removed { get; set; }

    /// <summary>Whether an ingredient has put something on it, such as a lock. Other ingredients prefer another container.</summary>
    public bool IsDressed
    {
        get => field || IsLocked;
        set;
    }

    /// <summary>Whether the draft made it wait for other containers, so that it has room for an obstacle.</summary>
    public bool IsPostponed { get; set; }

    /// <summary>Whether an ingredient keeps it blocked at the start.</summary>
    public bool IsLocked { get; set; }

    /// <summary>The first step that needs the container. Whatever blocks it must be gone before that step.</summary>
    public int FirstUse => Uses.Count > 0 ? Uses[0] : Completed;

    public Rect2D Rect => new ContainerModel(record).CreateRect2D(local: false);
}

/// <summary>
/// A finished plain level with its solution. Ingredients put mechanics where this solution still beats them, so that the
/// result can be won, too.
/// </summary>
sealed class Dressing
{
    public Dressing(Draft draft, BoardPlan plan, int slotCount, List<Move> solution)
    {
        var level = draft.Level;
        Level = level;
        Rng = draft.Rng;
        var slots = Array.ConvertAll(plan.CellIds, id => level.CellSlots.Single(slot => slot.ID == id));
        Containers =
        [
            .. plan.Parts.Select(planned => new TimedContainer(
                level.CellBlocks.Single(record => record.ID == slots[planned.First].OwnerID),
                [.. slots.AsSpan(planned.First, planned.Count)],
                planned.Role == PartRole.Crate
            )),
        ];

        var board = new Board(plan, slotCount);
        foreach (var move in solution)
            Play(board, move, plan, slots);
        foreach (var (container, until) in draft.Postponed)
        {
            until.CoveredIds.Remove(container.ID);
            Containers.Single(other => other.Record == container).IsPostponed = true;
        }
        foreach (var cover in Containers)
        foreach (var below in Below(cover))
            below.Opens = Math.Max(below.Opens, cover.Completed);
    }

    public LevelData Level { get; }
    public Random Rng { get; }
    public List<SolutionStep> Steps { get; } = [];
    public List<TimedContainer> Containers { get; }

    /// <summary>Added to the level's cost for mechanics that hardly matter, in points of win rate.</summary>
    public float Penalty { get; set; }

    /// <summary>Returns the first step that takes a block from a slot, or <c>null</c>.</summary>
    public int? FirstTaken(ContainerSlotData slot) => Steps.Find(step => step.Taken.Contains(slot))?.Index;

    public TimedContainer ContainerOf(ContainerSlotData slot) =>
        Containers.Single(container => container.Record.ID == slot.OwnerID);

    public IEnumerable<TimedContainer> Below(TimedContainer cover) =>
        Containers.Where(other => cover.Record.CoveredIds.Contains(other.Record.ID));

    /// <summary>Returns the ordinary containers that are still undressed: postponed ones first, otherwise at random.</summary>
    public List<TimedContainer> Undressed() =>
        [
            .. Shuffled(Containers.Where(container => container is { IsDressed: false, IsCrate: false }))
                .OrderByDescending(container => container.IsPostponed),
        ];

    public List<T> Shuffled<T>(IEnumerable<T> items) => [.. items.OrderBy(_ => Rng.Next())];

    void Play(Board board, Move move, BoardPlan plan, ContainerSlotData[] slots)
    {
        var before = new Board(board);
        board.Tap(move);
        var index = Steps.Count;
        var taken = board.LastTaken.Select(cell => slots[cell]).ToList();
        var installed = new HashSet<ContainerSlotData>();
        foreach (var (i, planned) in plan.Parts.Index())
        {
            var container = Containers[i];
            var cells = Enumerable.Range(planned.First, planned.Count).ToList();
            installed.UnionWith(
                cells.Where(cell => board.HasLeft(i) || board[cell] == plan.Targets[cell]).Select(cell => slots[cell])
            );
            if (before.HasLeft(i))
                continue;
            if (
                board.HasLeft(i)
                || container.Slots.Contains(taken[0])
                || cells.Exists(cell => board[cell] != before[cell])
            )
                container.Uses.Add(index);
            container.Completed = index;
            container.Removed = index;
        }
        Steps.Add(new(index, taken, installed, board.BlocksOnConveyor));
    }
}

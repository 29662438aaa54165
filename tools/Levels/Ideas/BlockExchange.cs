using Kernel.Level;
using Levels.Search;

namespace Levels.Ideas;

/// <summary>Exchanges ordinary blocks between the containers of a level.</summary>
sealed class BlockExchange
{
    readonly LevelData _level;

    public BlockExchange(LevelData level)
    {
        _level = level;
        Plan = BoardPlan.Of(level);
        var owned = level.BlockColors.Where(block => !block.Spring).Select(block => block.OwnerID).ToHashSet();
        Cells =
        [
            .. Plan
                .Parts.Where(part => part.IsContainer)
                .Select(part =>
                    Enumerable.Range(part.First, part.Count).Where(cell => owned.Contains(Plan.CellIds[cell])).ToArray()
                )
                .Where(part => part.Length > 0),
        ];
    }

    /// <summary>The board, whose start changes with every exchange.</summary>
    public BoardPlan Plan { get; }

    /// <summary>The cells with ordinary blocks, by container.</summary>
    public IReadOnlyList<int[]> Cells { get; }

    public byte[] Blocks => Plan.Start.Blocks;

    /// <summary>Whether no container is complete from the start.</summary>
    public bool IsSound() =>
        Array.TrueForAll(Plan.Parts, part =>
            part.Role != PartRole.Container
            || !Blocks.AsSpan(part.First, part.Count).SequenceEqual(Plan.Targets.AsSpan(part.First, part.Count))
        );

    /// <summary>Returns a copy of the level with these blocks.</summary>
    public LevelData Apply(byte[] blocks)
    {
        var copy = LevelData.Parse(_level.ToText());
        var owned = copy.BlockColors.ToDictionary(block => block.OwnerID);
        for (var cell = 0; cell < blocks.Length; cell++)
            if (
                (blocks[cell] & BoardState.Unknown) is > 0 and < BoardState.Unpainted and var kind
                && owned.TryGetValue(Plan.CellIds[cell], out var block)
            )
                (block.Color, block.Shape) = (Plan.Keys[kind].Color, Plan.Keys[kind].Shape);
        return copy;
    }
}

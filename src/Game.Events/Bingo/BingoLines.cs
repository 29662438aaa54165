namespace Game.Events.Bingo;

/// <summary>A stroke between two completed neighbors. <paramref name="FromIndex"/> is the earlier one in their line.</summary>
readonly record struct BingoLineSegment(int FromIndex, int ToIndex);

/// <summary>A key that has opened its lock, but has not been seen flying to it.</summary>
readonly record struct BingoUnlockTransition(int SourceIndex, int TargetIndex);

/// <param name="Progress">The longest run of completed cells in any line.</param>
/// <param name="CompletedCellIndexes">In ascending order.</param>
sealed record BingoLineState(
    int Progress,
    bool HasCompletedLine,
    IReadOnlyList<BingoLineSegment> Segments,
    IReadOnlyList<int> CompletedCellIndexes
)
{
    public static readonly BingoLineState EMPTY = new(0, false, [], []);

    public bool HasSameSegments(BingoLineState other) => Segments.SequenceEqual(other.Segments);

    /// <summary>The completed cells decide all other members.</summary>
    public bool HasSameCompletedCellIndexes(BingoLineState other) =>
        CompletedCellIndexes.SequenceEqual(other.CompletedCellIndexes);
}

static class BingoLineResolver
{
    /// <summary>Returns the cell indexes of the rows, the columns and the two long diagonals, in that order.</summary>
    public static IEnumerable<IEnumerable<int>> LinesOf(int size)
    {
        var steps = Enumerable.Range(0, size);
        return
        [
            .. steps.Select(row => Line(row * size, 1)),
            .. steps.Select(column => Line(column, size)),
            Line(0, size + 1),
            Line(size - 1, size - 1),
        ];

        IEnumerable<int> Line(int start, int stride) => steps.Select(i => start + i * stride);
    }

    /// <param name="completedCells">The indexes of the completed cells. Those outside the board are ignored.</param>
    public static BingoLineState Resolve(int size, IEnumerable<int> completedCells)
    {
        var completed = new SortedSet<int>(completedCells.Where(index => index >= 0 && index < size * size));
        if (size <= 0 || completed.Count == 0)
            return BingoLineState.EMPTY;
        var segments = new List<BingoLineSegment>();
        var longest = 0;
        foreach (var line in LinesOf(size))
        {
            var (run, previous) = (0, 0);
            foreach (var index in line)
            {
                run = completed.Contains(index) ? run + 1 : 0;
                if (run > 1)
                    segments.Add(new(previous, index));
                longest = Math.Max(longest, run);
                previous = index;
            }
        }
        return new(longest, longest == size, segments, [.. completed]);
    }
}

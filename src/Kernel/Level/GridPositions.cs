using System.Numerics;

namespace Kernel.Level;

/// <summary>The neighborhoods of cells in a grid.</summary>
public static class GridPositions
{
    /// <summary>The offsets of the four adjacent cells, in the order of <see cref="Direction"/>.</summary>
    public static IReadOnlyList<Vector2Int> Sides { get; } = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    /// <summary>The offsets of all eight surrounding cells, clockwise from (0, 1).</summary>
    public static IReadOnlyList<Vector2Int> Around { get; } =
    [new(0, 1), new(1, 1), new(1, 0), new(1, -1), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1)];

    /// <summary>Returns the unit vector of a direction, with y pointing up.</summary>
    public static Vector2 ToVector(this Direction direction) => new(Sides[(int)direction].X, Sides[(int)direction].Y);

    public static Vector2Int GetNeighbor(this Vector2Int position, Direction direction) =>
        position + Sides[(int)direction];

    public static IEnumerable<Vector2Int> GetNeighbor(this Vector2Int position) =>
        Sides.Select(step => position + step);

    public static IEnumerable<Vector2Int> GetNeighborFull(this Vector2Int position) =>
        Around.Select(step => position + step);

    /// <summary>Returns the adjacent cells in the order up, left, right, down.</summary>
    public static IEnumerable<Vector2Int> GetNeighborByPriority(this Vector2Int position) =>
        new[] { Direction.Top, Direction.Left, Direction.Right, Direction.Bottom }.Select(side =>
            position.GetNeighbor(side)
        );

    public static bool IsNeighbor(this Vector2Int position, Vector2Int other) => Sides.Contains(other - position);

    /// <summary>Returns the cells next to a cell of the grid.</summary>
    public static IEnumerable<ISlot> GetNeighbor(this IGridContainer grid, ISlot slot) =>
        grid.GetNeighborEx(slot).Select(static neighbor => neighbor.Slot);
}

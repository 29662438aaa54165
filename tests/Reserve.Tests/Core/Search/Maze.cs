using Core.Search;

namespace Core.Tests.Search;

/// <summary>A grid with four neighbors per cell. In its rows "#" is a wall, and a digit is the cost of entering.</summary>
sealed class Maze(params string[] rows) : IGraph<Maze.Cell>
{
    public List<Cell> Cells { get; } =
    [
        .. rows.SelectMany(
            (row, y) => row.Select((c, x) => new Cell(x, y, c == '#') { Cost = char.IsDigit(c) ? c - '0' : 1 })
        ),
    ];

    public Cell this[int x, int y] => Cells[y * rows[0].Length + x];

    public bool IsAdjacent(Cell a, Cell b) => GetDistance(a, b) == 1;

    public IEnumerable<Cell> GetNeighbors(Cell vertex) => Cells.Where(cell => IsAdjacent(cell, vertex));

    public float GetCost(Cell a, Cell b) => b.Cost;

    public float GetCostLowest(Cell vertex) => GetNeighbors(vertex).Min(cell => cell.Cost);

    public float GetDistance(Cell a, Cell b) => Math.Abs(a.X - b.X) + Math.Abs(a.Y - b.Y);

    public float GetHeuristic(Cell a, Cell b) => GetDistance(a, b);

    public sealed class Cell(int x, int y, bool impassable) : IGraphSearchNode
    {
        public int X => x;
        public int Y => y;
        public float Cost { get; set; }
        public bool Impassable => impassable;

        public override string ToString() => $"{x}{y}";
    }
}
